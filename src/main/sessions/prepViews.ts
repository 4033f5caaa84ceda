import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type {
  PlayedIn,
  PrepLineView,
  PrepScreenView,
  PrepSheets,
  PrepView,
} from '@shared/sessions/prep';
import { isEncounterCard } from '@shared/store/cardTypes';
import type { PrepItemRow } from './prepLines';

const PREP = Symbol('prep');

export const prepViewOperations = {
  prepSheets(this: Campaign): PrepSheets {
    const sheets = this.rows('session_prep', "status = 'active' ORDER BY number");
    return {
      sheets: sheets.map(({ id, number, title }) => ({ id, number, title })),
      folders: this.itemFolders('session'),
      ...this.sessionNumbers(),
    };
  },

  prepScreen(this: Campaign): PrepScreenView {
    return {
      ...this.prepSheets(),
      lastNumber: this.lastPrepNumber(),
      secrets: this.secretViews(),
    };
  },

  /**
   * The session of the sheet that was worked on last, in this window or another. Sheets that only follow a
   * change of a card don't count.
   */
  lastPrepNumber(this: Campaign): number {
    // The steps' own texts can be long: only which rows they touched is read.
    const number = this.db
      .prepare(
        `SELECT sheet.number
         FROM (SELECT seq FROM command WHERE state = 'done' ORDER BY seq DESC LIMIT 500) AS step
         JOIN command_row AS touched USING (seq)
         LEFT JOIN prep_item AS line
           ON touched.table_name = 'prep_item' AND line.id = touched.row_id
         JOIN session_prep AS sheet
           ON sheet.id = coalesce(line.prep_id, touched.row_id) AND sheet.status = 'active'
         WHERE touched.table_name IN ('prep_item', 'session_prep')
           AND NOT EXISTS (
             SELECT 1 FROM command_row AS card
             WHERE card.seq = step.seq AND card.table_name = 'entity' AND card.change = 'update'
           )
         ORDER BY seq DESC LIMIT 1`,
      )
      .pluck()
      .get() as number | undefined;
    return number ?? this.sessionNumbers().currentNumber;
  },

  /** The sheet of that session, else of the one to show now. */
  prepFor(this: Campaign, number?: number): PrepView | null {
    const sheet = number === undefined ? this.sheetNow() : this.sheetNumbered(number);
    return sheet ? this.prepView(sheet.id) : null;
  },

  prepView(this: Campaign, id: string): PrepView {
    return this.whileUnchanged([PREP, id], () => viewSheet(this, this.prepRow(id)));
  },
};

function viewSheet(campaign: Campaign, sheet: TableRows['session_prep']): PrepView {
  const lines = campaign.rows(
    'prep_item',
    "prep_id = ? AND status = 'active' ORDER BY sort, rowid",
    sheet.id,
  );
  const note = sheet.note_doc_id ? campaign.row('note_doc', sheet.note_doc_id) : null;
  return {
    id: sheet.id,
    number: sheet.number,
    title: sheet.title,
    premise: sheet.premise,
    pacingMinutes: sheet.pacing_minutes,
    backupNames: sheet.backup_names,
    notes: sheet.notes,
    wantNext: sheet.want_next,
    links: sheet.links,
    playDate: sheet.play_date,
    session: playedLog(campaign, sheet.id),
    noteDocId: note?.status === 'active' ? note.id : null,
    items: lines.map(lineViewer(campaign)),
  };
}

/** The log of that sheet's evening. When it was played on several, it is the last one that was retold. */
function playedLog(campaign: Campaign, sheetId: string): PrepView['session'] {
  const [log] = campaign.rows(
    'session',
    "prep_id = ? AND status = 'active' ORDER BY trim(recap) = '', number DESC LIMIT 1",
    sheetId,
  );
  return log ? { id: log.id, recap: log.recap } : null;
}

function lineViewer(campaign: Campaign): (line: PrepItemRow) => PrepLineView {
  const nameOf = (id: string | null) => (id && campaign.row('entity', id)?.name) || null;
  return (line) => {
    const encounter = encounterOf(campaign, line);
    return {
      id: line.id,
      kind: line.kind,
      title: encounter?.name ?? line.title,
      body: encounter?.scene ?? line.body,
      sceneType: line.scene_type,
      targetStart: line.target_start,
      targetEnd: line.target_end,
      entityId: line.entity_id,
      entityName: nameOf(line.entity_id),
      locationId: encounter ? encounter.locationId : line.location_id,
      locationName: encounter ? encounter.locationName : nameOf(line.location_id),
      discoveryId: line.discovery_id,
      relationshipId: line.relationship_id,
      secretId: line.secret_id,
      description: line.description,
      role: line.role,
      stats: line.stats,
      tactics: line.tactics,
      done: campaign.isDone(line),
      doneAtMin: line.done_at_min,
      archived: line.archived,
      played: playedIn(campaign, line.played_session_id),
      ...(encounter && { encounter }),
    };
  };
}

function encounterOf(campaign: Campaign, line: PrepItemRow): PrepLineView['encounter'] {
  const card = encounterCardOf(campaign, line);
  if (!card) return undefined;
  const planned = campaign.encountersView().encounters.find(({ id }) => id === card.id);
  const { name, locationId, locationName, target, difficulty, scene, creatures, round } =
    planned ?? campaign.encounterView(card.id);
  return {
    name,
    locationId,
    locationName,
    target,
    scene,
    rating: difficulty.rating,
    creatures: creatures.reduce((sum, { count }) => sum + count, 0),
    round,
    isInHistory: !planned,
  };
}

/** The encounter that a scene is, also while that lies in History. */
export function encounterCardOf(
  campaign: Campaign,
  { kind, entity_id }: PrepItemRow,
): TableRows['entity'] | null {
  const card = kind === 'scene' && entity_id ? campaign.row('entity', entity_id) : null;
  return card && isEncounterCard(card) ? card : null;
}

export function playedIn(campaign: Campaign, sessionId: string | null): PlayedIn | null {
  const log = sessionId ? campaign.row('session', sessionId) : null;
  return log ? { number: log.number, startedAt: log.started_at } : null;
}
