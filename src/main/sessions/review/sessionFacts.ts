import type { Campaign } from '@main/campaign';
import { learntText } from '@main/cards/partyKnowledge';
import { IS_PARTY } from '@main/places/travel/moves';
import { logSource } from '@main/store/logSources';
import type { TableRows } from '@main/store/tables';
import { textOf } from '@shared/cards/cards';
import { withoutMarks } from '@shared/sessions/logMarkup';
import { asRecap } from '@shared/sessions/logTexts';
import { type FactBrief, type SessionFacts, summaryText } from '@shared/sessions/summary';
import { isEncounterCard } from '@shared/store/cardTypes';
import type { LogRow } from '../logLines';
import type { PrepItemRow } from '../prepLines';
import { tickOf } from '../prepTicks';

type Card = TableRows['entity'];
type SessionRow = TableRows['session'];

/** What happened in a session, in short sentences; empty when nothing was recorded. */
export function summaryDraft(campaign: Campaign, sessionId: string): string {
  const names = new Set(
    campaign
      .cardsInPlay()
      .filter(({ type }) => type === 'PC' || type === 'NPC' || type === 'LOCATION')
      .flatMap(({ type, name }) => (type === 'LOCATION' ? [name] : name.split(' '))),
  );
  return asRecap(summaryText(sessionFacts(campaign, sessionId), (word) => names.has(word)));
}

const TOLD_AS_WRITTEN: ReadonlySet<string> = new Set(['note', 'quest', 'rest']);

/** The longest piece of a logged text that stands for a fight's name. */
const NAME_LENGTH = 120;

/** Gathers what was recorded of a session: in its log, and by ticks on the prep sheet it played. */
export function sessionFacts(campaign: Campaign, sessionId: string): SessionFacts {
  const session = campaign.sessionRow(sessionId);
  const log = campaign.toldLines(sessionId);
  const ticked = linesTicked(campaign, session);
  const underWay = tripUnderWay(campaign);
  const cardOf = (id: string | null) => (id ? campaign.row('entity', id) : null);
  const encounterOf = (id: string | null) => {
    const card = cardOf(id);
    return card && isEncounterCard(card)
      ? { name: card.name, place: placeOf(campaign, card) }
      : null;
  };

  return {
    start: briefOf(startOf(campaign, session)),
    places: oncePerName(
      log
        .filter(({ kind, id }) => kind === 'travel' && id !== underWay)
        .map(({ entity_id }) => cardOf(entity_id))
        .filter((card) => card?.type !== 'PC')
        .map(briefOf),
    ),
    goal: briefOf(cardOf(log.find(({ id }) => id === underWay)?.entity_id ?? null)),
    npcs: oncePerName([
      ...log
        .filter(({ kind }) => kind === 'meeting')
        .map((line) => briefOf(cardOf(line.entity_id))),
      ...ticked
        .filter(({ kind }) => kind === 'npc')
        .map(({ entity_id, title, description }) => {
          return briefOf(cardOf(entity_id)) ?? { name: title.trim(), about: description };
        }),
    ]),
    clues: cluesOf(campaign, sessionId, log, ticked),
    scenes: ticked
      .filter(({ kind, entity_id }) => kind === 'scene' && !encounterOf(entity_id))
      .map(({ title, location_id }) => ({
        name: title.trim(),
        place: cardOf(location_id)?.name ?? null,
      }))
      .filter(({ name }) => name),
    fights: oncePerName([
      ...log
        .filter(({ kind }) => kind === 'fight')
        .map(({ encounter_id, entity_id, text }) => {
          const name = text.trim().split('\n')[0]!.slice(0, NAME_LENGTH);
          return encounterOf(encounter_id ?? entity_id) ?? { name, place: null };
        }),
      ...ticked.filter(({ kind }) => kind === 'scene').map((line) => encounterOf(line.entity_id)),
    ]),
    events: log
      .filter((line) => TOLD_AS_WRITTEN.has(line.kind) || logSource.act.idIn(line.source))
      .map(({ text }) => withoutMarks(text).trim())
      .filter(Boolean),
    notes: session.dm_notes,
  };
}

/** What came out, on the prep sheet or on a card: the sheet's own words, and once. */
function cluesOf(
  campaign: Campaign,
  sessionId: string,
  log: readonly LogRow[],
  ticked: readonly PrepItemRow[],
): string[] {
  const sourceOf = (line: PrepItemRow) => logSource.tick.of(tickOf(campaign, line));
  // The sheet may have been played on several evenings: each tells what came out on it.
  const isOfAnother = (line: PrepItemRow) => {
    const isTold = "source = ? AND status = 'active'";
    const tellers = campaign.rows('log_entry', isTold, sourceOf(line)).map((row) => row.session_id);
    return tellers.length > 0 && !tellers.includes(sessionId);
  };
  const lines = ticked.filter((line) => line.kind === 'discovery' && !isOfAnother(line));
  const told = new Set(lines.map(sourceOf));
  const others = log.filter(({ kind, source }) => kind === 'secret' && !told.has(source ?? ''));
  return [
    ...lines.map(({ body, title }) => body.trim() || title.trim()),
    ...others.map(({ text }) => text.replace(learntText(''), '')),
  ].filter(Boolean);
}

/** The line of the log on a trip that hasn't ended yet. */
function tripUnderWay(campaign: Campaign): string | null {
  const [stop] = campaign.rows('party_position', `${IS_PARTY} AND NOT arrived LIMIT 1`);
  return stop?.log_id ?? null;
}

/** What was ticked on the sheet the log plays. A scene that belongs to another evening's log doesn't count. */
function linesTicked(campaign: Campaign, session: SessionRow): PrepItemRow[] {
  const { id } = session;
  return campaign.rows(
    'prep_item',
    `status = 'active' AND done AND coalesce(played_session_id, ?) = ?
     AND prep_id = ? ORDER BY sort, rowid`,
    id,
    id,
    campaign.sheetOf(session)?.id ?? null,
  );
}

/** The place where the party stood as the session began. */
function startOf(campaign: Campaign, { start_min }: SessionRow): Card | null {
  const [stop] = campaign.rows(
    'party_position',
    `${IS_PARTY} AND location_id IS NOT NULL AND at_min <= ?
     ORDER BY at_min DESC, created_at DESC LIMIT 1`,
    start_min,
  );
  return stop ? campaign.row('entity', stop.location_id!) : null;
}

function placeOf(campaign: Campaign, { id }: Card): string | null {
  const [link] = campaign.rows(
    'relationship',
    "source_id = ? AND type = 'LOCATED_AT' AND status = 'active' ORDER BY rowid LIMIT 1",
    id,
  );
  return link ? campaign.nameOf(link.target_id) : null;
}

const briefOf = (card: Card | null): FactBrief | null =>
  card && { name: card.name, about: textOf(card.attributes, 'summary') };

/** The first of each name; what has none is left out. */
function oncePerName<T extends { name: string }>(list: (T | null)[]): T[] {
  const byName = new Map<string, T>();
  for (const item of list) if (item?.name && !byName.has(item.name)) byName.set(item.name, item);
  return [...byName.values()];
}
