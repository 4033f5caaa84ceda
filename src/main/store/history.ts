import type { Campaign } from '@main/campaign';
import { byName } from '@shared/basics/byName';
import { counted } from '@shared/basics/counted';
import type { CardRef } from '@shared/cards/cards';
import { PREP_LABELS } from '@shared/sessions/prep';
import type { HistoryKind, HistoryView, RemovedItem } from '@shared/store/history';
import type { PrepKind } from '@shared/store/sessionKinds';
import type { TableName, TableRows } from './tables';

const HISTORY = Symbol('history');

export const historyOperations = {
  history(this: Campaign): HistoryView {
    return this.whileUnchanged(HISTORY, () => viewHistory(this));
  },

  /**
   * Makes everything what it was before a step took back others. What was changed since goes with it, and
   * comes back by one undo.
   */
  bringBack(this: Campaign, stepId: string): void {
    const { seq, label } = this.log.step(stepId);
    const steps = this.log.since(seq);
    if (steps.at(-1)?.undone) throw new Error('That is back already');
    const later = steps.slice(0, -1).filter(({ undone }) => !undone);
    const without = counted(later.length, 'later change');
    const brought =
      label.replace(/^Took/, 'Brought') + (later.length > 0 ? `, without ${without}` : '');
    this.log.reverse(brought, { from: seq, as: 'brought back' });
  },

  /**
   * Deletes things in History for good, as one step, and answers how many. What has come
   * back from History meanwhile stays.
   */
  forgetRemoved(this: Campaign, items: RemovedItem[]): number {
    const things = items.filter(({ kind, id }) => isInHistory(this.row(TABLE_OF[kind], id)));
    this.log.run(`Deleted ${counted(things.length, 'thing')} from History for good`, (write) => {
      for (const { kind, id } of things) write.remove(TABLE_OF[kind], id);
    });
    return things.length;
  },
};

function viewHistory(campaign: Campaign): HistoryView {
  const removed = {
    removedEntities: all<CardRef>(
      campaign,
      `SELECT id, type, name, status FROM entity WHERE ${IN_HISTORY}`,
    ).sort(byName),
    removedSecrets: removedSecrets(campaign),
    removedStrings: removedLinks(campaign),
    removedNotes: removedBoardItems(campaign),
    removedStorylines: all<HistoryView['removedStorylines'][number]>(
      campaign,
      'SELECT id AS storylineId, title FROM storyline WHERE removed',
    ),
    ...campaign.removedTimeline(),
    removedMaps: named(campaign, "SELECT id, name FROM map WHERE status = 'defunct'"),
    removedRegions: named(
      campaign,
      `SELECT r.id, e.name FROM region_shape r JOIN entity e ON e.id = r.location_id
       WHERE r.status = 'defunct'`,
    ),
    removedGroups: all<HistoryView['removedGroups'][number]>(
      campaign,
      `SELECT g.id, g.name, m.name AS mapName FROM travel_group g JOIN map m ON m.id = g.map_id
       WHERE g.status = 'defunct'`,
    ),
    removedTokens: named(
      campaign,
      `SELECT id, name FROM entity WHERE status != 'defunct'
       AND attributes LIKE '%"removed":true%' AND json_extract(attributes, '$.token.removed')`,
    ),
    removedStyles: named(campaign, "SELECT id, name FROM style_example WHERE status = 'defunct'"),
    removedPrep: removedPrep(campaign),
    removedSessions: named(
      campaign,
      `SELECT id, 'Session ' || number || iif(title = '', '', ': ' || title) AS name
       FROM session WHERE status = 'defunct'`,
    ),
    removedNoteDocs: campaign
      .rows('note_doc', IN_HISTORY)
      .filter(({ file }) => campaign.assetFile(file))
      .map(({ id, title }) => ({ id, title })),
  };
  const removedBooks = campaign
    .homebrewPacks()
    .filter(({ status }) => status === 'defunct')
    .map(({ id, name }) => ({ id, name }));
  const order = lastSteps(campaign, { ...removed, settings: [{ id: 'homebrew' }] });
  // They all lie in one setting.
  for (const { id } of removedBooks) order[id] = order.homebrew ?? 0;
  return {
    ...removed,
    ...campaign.removedCalendar(),
    removedBooks,
    removedOrder: order,
    log: campaign.log.recent(50),
  };
}

const TABLE_OF = {
  entity: 'entity',
  secret: 'secret',
  string: 'relationship',
  note: 'board_item',
  storyline: 'storyline',
  act: 'act',
  outcome: 'act_outcome',
  trigger: 'story_trigger',
  map: 'map',
  region: 'region_shape',
  group: 'travel_group',
  style: 'style_example',
  prep: 'session_prep',
  prepItem: 'prep_item',
  session: 'session',
} satisfies Record<HistoryKind, TableName>;

function isInHistory(row: object | null): boolean {
  if (!row) return false;
  return 'removed' in row ? row.removed === true : 'status' in row && row.status === 'defunct';
}

const IN_HISTORY = "status = 'defunct'";

function all<Row>(campaign: Campaign, sql: string): Row[] {
  return campaign.db.prepare<[], Row>(sql).all();
}

function named(campaign: Campaign, sql: string): { id: string; name: string }[] {
  return all(campaign, sql);
}

/** One without a text is known by its links. */
function removedSecrets(campaign: Campaign): HistoryView['removedSecrets'] {
  return campaign.rows('secret', IN_HISTORY).map(({ id, kind, text }) => {
    const links = text ? [] : campaign.rows('relationship', 'secret_id = ? ORDER BY rowid', id);
    return { id, kind, text: text || links.map((link) => campaign.linkSentence(link)).join('; ') };
  });
}

/** A secret in History stands for its links, so they are not listed beside it. */
function removedLinks(campaign: Campaign): HistoryView['removedStrings'] {
  return campaign
    .rows(
      'relationship',
      `status = 'defunct' AND (secret_id IS NULL OR secret_id NOT IN
       (SELECT id FROM secret WHERE status = 'defunct'))`,
    )
    .map((link) => ({
      ...campaign.toRelationshipView(link),
      sourceName: campaign.nameOf(link.source_id),
      targetName: campaign.nameOf(link.target_id),
    }));
}

/** A card that left a storyline as a whole isn't taken off its board: it is no longer part of it. */
function removedBoardItems(campaign: Campaign): HistoryView['removedNotes'] {
  const items = all<{
    itemId: string;
    boardName: string;
    kind: TableRows['board_item']['kind'];
    cardName: string | null;
    content: string | null;
  }>(
    campaign,
    `SELECT i.id AS itemId, coalesce(s.title, b.name) AS boardName, i.kind, e.name AS cardName,
            i.content
     FROM board_item i JOIN board b ON b.id = i.board_id
     LEFT JOIN storyline s ON s.id = b.storyline_id LEFT JOIN entity e ON e.id = i.entity_id
     WHERE i.status = 'defunct' AND (i.kind != 'card' OR (
       e.status != 'defunct' AND (b.storyline_id IS NULL OR (NOT s.removed AND EXISTS (
         SELECT 1 FROM storyline_entity m
         WHERE m.entity_id = e.id AND m.storyline_id = s.id AND m.status = 'active'
       )))
     ))`,
  );
  return items.map(({ itemId, boardName, kind, cardName, content }) => {
    const { text = '', name = '' } = JSON.parse(content ?? '{}');
    const texts = { card: `Card: ${cardName}`, note: text, image: `Picture: ${name}` };
    return { itemId, kind, boardName, text: texts[kind] };
  });
}

function removedPrep(campaign: Campaign): HistoryView['removedPrep'] {
  const sheets = all<{ id: string; name: string; what: string }>(
    campaign,
    `SELECT id, iif(title = '', 'Session ' || number, title) AS name, 'prep sheet' AS what
     FROM session_prep WHERE status = 'defunct'`,
  );
  const lines = all<{ id: string; name: string; kind: PrepKind }>(
    campaign,
    `SELECT id, iif(title = '', '(untitled)', title) AS name, kind
     FROM prep_item WHERE status = 'defunct' AND kind != 'threat'`,
  );
  return [...sheets, ...lines.map(({ id, name, kind }) => ({ id, name, what: PREP_LABELS[kind] }))];
}

/** For each listed row, the number of the last step that touched it. */
function lastSteps(
  campaign: Campaign,
  lists: Record<string, { id?: string; itemId?: string; storylineId?: string }[]>,
): Record<string, number> {
  const ids = Object.values(lists)
    .flat()
    .map(({ id, itemId, storylineId }) => id ?? itemId ?? storylineId);
  const last = campaign.db
    .prepare<[string], [string, number]>(
      `SELECT value, (
         SELECT seq FROM command_row JOIN command USING (seq)
         WHERE row_id = value AND state = 'done' ORDER BY seq DESC LIMIT 1
       ) FROM json_each(?)`,
    )
    .raw()
    .all(JSON.stringify(ids));
  return Object.fromEntries(last);
}
