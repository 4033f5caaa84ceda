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
  /** Every card, secret, clue, notes file, prep sheet, evening and roll table that isn't in History. */
  findIndex(this: Campaign): FindEntry[] {
    return this.whileUnchanged(FIND_INDEX, () => [
      ...this.madeOfEach(CARDS_TO_FIND, this.cardsByName(), cardEntry),
      ...secrets(this),
      ...notes(this),
      ...prepSheets(this),
      ...evenings(this),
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

/** So much of a secret's text can be searched. */
const SECRET_START = 300;

function secrets(campaign: Campaign): FindEntry[] {
  return campaign.secretViews().flatMap(({ id, kind, text, label, connections }) => {
    if (kind === 'connection') return [];
    const name = text.slice(0, SECRET_START) || label;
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

function rollTables(campaign: Campaign): FindEntry[] {
  const own = campaign.ownTables().filter(({ status }) => status === 'active');
  const tables: RollTable[] = [...own, ...builtInTables().values()];
  return tables
    .filter(({ hidden }) => !hidden)
    .map(({ id, name, group }) => ({ kind: 'table', id, name, detail: group }));
}
