import type { Campaign } from '@main/campaign';
import { dayOfMinutes } from '@shared/calendar/clock';
import { formatDay } from '@shared/calendar/dates';
import { textOf } from '@shared/cards/cards';
import { builtInTables } from '@shared/combat/rollTables/builtInTables';
import type { RollTable } from '@shared/combat/rollTables/rollTable';
import { isEncounterCard } from '@shared/store/cardTypes';
import type { FindEntry } from '@shared/store/findEntry';
import type { TableRows } from './tables';

const FIND_INDEX = Symbol('find index');
const CARDS_TO_FIND = Symbol('cards to find');

export const findIndexOperations = {
  /** All that has a name in this campaign and isn't in History, and the roll tables. */
  findIndex(this: Campaign): FindEntry[] {
    return this.whileUnchanged(FIND_INDEX, () => [
      ...this.madeOfEach(CARDS_TO_FIND, this.cardsByName(), cardEntry),
      ...secrets(this),
      ...notes(this),
      ...prepSheets(this),
      ...evenings(this),
      ...prepLines(this),
      ...storylines(this),
      ...events(this),
      ...maps(this),
      ...rollTables(this),
    ]);
  },
};

function cardEntry({ id, name, type, attributes, tags }: TableRows['entity']): FindEntry {
  return {
    kind: 'card',
    id,
    name,
    type,
    detail: textOf(attributes, 'summary') || textOf(attributes, 'location'),
    ...(tags.length > 0 ? { tags } : {}),
    ...(isEncounterCard({ type, attributes }) ? { encounter: true } : {}),
    ...(attributes.picture
      ? { attributes: { picture: attributes.picture, picture_frame: attributes.picture_frame } }
      : {}),
  };
}

/** So much of a text that has no name can be searched. */
const TEXT_START = 300;

function secrets(campaign: Campaign): FindEntry[] {
  return campaign.secretViews().flatMap(({ id, kind, text, label, connections }) => {
    if (kind === 'connection') return [];
    const name = text.slice(0, TEXT_START) || label;
    return [{ kind, id, name, detail: connections.length > 0 ? label : '' }];
  });
}

function notes(campaign: Campaign): FindEntry[] {
  return campaign
    .notesScreen()
    .docs.map(({ id, title, folder }) => ({ kind: 'note', id, name: title, detail: folder }));
}

function prepSheets(campaign: Campaign): FindEntry[] {
  return campaign
    .rows('session_prep', "status = 'active' ORDER BY number")
    .map(({ number, title }) => ({
      kind: 'session',
      id: String(number),
      name: `Session Prep ${number}${title && ` · ${title}`}`,
      detail: `Session ${number}`,
    }));
}

function evenings(campaign: Campaign): FindEntry[] {
  const def = campaign.calendar();
  return campaign
    .rows('session', "status = 'active' ORDER BY number")
    .map(({ id, number, title, start_min }) => ({
      kind: 'log',
      id,
      name: `Session ${number}${title && ` · ${title}`}`,
      detail: formatDay(def, dayOfMinutes(start_min)),
    }));
}

function prepLines(campaign: Campaign): FindEntry[] {
  const sheets = campaign.rows('session_prep', "status = 'active'");
  const numbers = new Map(sheets.map(({ id, number }) => [id, number]));
  // The text of a secret is found as the secret; its short name stands only here.
  const isOwn = "status = 'active' AND entity_id IS NULL AND (secret_id IS NULL OR title != '')";
  return campaign.rows('prep_item', `${isOwn} ORDER BY rowid`).flatMap((line) => {
    const prep = numbers.get(line.prep_id);
    const name = (line.title || line.body).slice(0, TEXT_START);
    if (!name || prep === undefined) return [];
    return [{ kind: 'line', id: line.id, name, detail: `Session Prep ${prep}`, prep }];
  });
}

function storylines(campaign: Campaign): FindEntry[] {
  const { storylines, acts } = campaign.calendarView();
  return [
    ...storylines.map(
      ({ id, title }): FindEntry => ({
        kind: 'storyline',
        id,
        name: title,
        detail: '',
        storylineId: id,
      }),
    ),
    ...acts.map(
      ({ id, title, storyTitle, storylineId }): FindEntry => ({
        kind: 'act',
        id,
        name: title,
        detail: storyTitle,
        storylineId,
      }),
    ),
  ];
}

function events(campaign: Campaign): FindEntry[] {
  const { def, events } = campaign.calendarView();
  return events.map(({ id, title, start }) => ({
    kind: 'event',
    id,
    name: title,
    detail: formatDay(def, dayOfMinutes(start)),
  }));
}

const maps = (campaign: Campaign): FindEntry[] =>
  campaign
    .rows('map', "status = 'active' ORDER BY rowid")
    .map(({ id, name }) => ({ kind: 'map', id, name, detail: '' }));

function rollTables(campaign: Campaign): FindEntry[] {
  const own = campaign.ownTables().filter(({ status }) => status === 'active');
  const tables: RollTable[] = [...own, ...builtInTables().values()];
  return tables
    .filter(({ hidden }) => !hidden)
    .map(({ id, name, group }) => ({ kind: 'table', id, name, detail: group }));
}
