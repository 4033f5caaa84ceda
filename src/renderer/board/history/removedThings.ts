import { compareNames } from '@shared/basics/byName';
import { shortened } from '@shared/basics/shortened';
import { LINK_KIND_LABELS } from '@shared/board/linkLabels';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { HistoryKind, HistoryView } from '@shared/store/history';

const MOST_LETTERS = 60;

/** Something in History, as the panel lists it. */
export interface RemovedThing {
  /** Of its kind and id. */
  key: string;
  kind: RemovedKind;
  id: string;
  name: string;
  type: string;
  /** What it is, and what it belongs to. */
  about: string;
}

/** What stays in History, as it is part of something else: of the calendar, a card, or all campaigns. */
type KeptKind = 'event' | 'moon' | 'token' | 'book';
export type RemovedKind = HistoryKind | 'noteDoc' | KeptKind;

/** Whether it can be deleted for good. */
export function isForgettable(
  thing: RemovedThing,
): thing is RemovedThing & { kind: Exclude<RemovedKind, KeptKind> } {
  return !['event', 'moon', 'token', 'book'].includes(thing.kind);
}

export function removedThings(history: HistoryView): RemovedThing[] {
  return [
    ...history.removedEntities.map(({ id, name, type }) =>
      thing('entity', id, name, TYPE_LABELS[type]),
    ),
    ...history.removedSecrets.map(({ id, kind, text }) => {
      const type = LINK_KIND_LABELS[kind];
      return thing(
        'secret',
        id,
        shortened(text, MOST_LETTERS) || `Untitled ${type.toLowerCase()}`,
        type,
        kind === 'connection' ? type : `${type}, with its links`,
      );
    }),
    ...history.removedStrings.map(({ id, type, sourceName, targetName }) => {
      const about = `Link · ${type.replaceAll('_', ' ')}`;
      return thing('string', id, `${sourceName} – ${targetName}`, 'Link', about);
    }),
    ...history.removedNotes.map(({ itemId, kind, text, boardName }) => {
      const type = ITEM_TYPES[kind];
      return thing(
        'note',
        itemId,
        shortened(text, MOST_LETTERS) || 'Empty note',
        type,
        `${type} · ${boardName}`,
      );
    }),
    ...history.removedStorylines.map(({ storylineId, title }) =>
      thing('storyline', storylineId, title, 'Storyline'),
    ),
    ...history.removedActs.map(({ id, title, storylineTitle }) =>
      thing('act', id, title, 'Act', `Act · ${storylineTitle}`),
    ),
    ...history.removedOutcomes.map(({ id, label, actTitle }) =>
      thing('outcome', id, label, 'Outcome', `Outcome · ${actTitle}`),
    ),
    ...history.removedTriggers.map(({ id, label, actTitle }) =>
      thing('trigger', id, `Trigger ${label}`, 'Trigger', `From ${actTitle}`),
    ),
    ...history.removedMaps.map(({ id, name }) => thing('map', id, name, 'Map')),
    ...history.removedRegions.map(({ id, name }) => thing('region', id, name, 'Map region')),
    ...history.removedGroups.map(({ id, name, mapName }) =>
      thing('group', id, name, 'Map token', `Map token · ${mapName}`),
    ),
    ...history.removedTokens.map(({ id, name }) => thing('token', id, `Token of ${name}`, 'Token')),
    ...history.removedStyles.map(({ id, name }) => thing('style', id, name, 'Library picture')),
    ...history.removedEvents.map(({ id, title, when }) =>
      thing('event', id, title, 'Calendar event', `Calendar event · ${when}`),
    ),
    ...history.removedMoons.map(({ index, name }) => thing('moon', String(index), name, 'Moon')),
    ...history.removedPrep.map(({ id, name, what }) =>
      what === 'prep sheet'
        ? thing('prep', id, name, 'Prep sheet')
        : thing('prepItem', id, name, `Prep ${what}`),
    ),
    ...history.removedSessions.map(({ id, name }) => thing('session', id, name, 'Session log')),
    ...history.removedNoteDocs.map(({ id, title }) => thing('noteDoc', id, title, 'Notes file')),
    ...history.removedBooks.map(({ id, name }) => thing('book', id, name, 'Rule book')),
  ];
}

const ITEM_TYPES = {
  card: 'Taken off the board',
  note: 'Note',
  image: 'Picture',
} satisfies Record<HistoryView['removedNotes'][number]['kind'], string>;

const thing = (
  kind: RemovedKind,
  id: string,
  name: string,
  type: string,
  about = type,
): RemovedThing => ({ key: `${kind}:${id}`, kind, id, name, type, about });

export const HISTORY_SORTS = [
  { value: 'recent', label: 'Recently removed' },
  { value: 'az', label: 'A–Z' },
  { value: 'type', label: 'Type' },
] as const;
export type HistorySort = (typeof HISTORY_SORTS)[number]['value'];

/** `lastSteps` holds the number of the last step that touched a thing, by its id. */
export function sortThings(
  things: readonly RemovedThing[],
  sort: HistorySort,
  lastSteps: Record<string, number>,
): RemovedThing[] {
  const byName = (a: RemovedThing, b: RemovedThing) => compareNames(a.name, b.name);
  const stepOf = ({ id }: RemovedThing) => lastSteps[id] ?? 0;
  const orders = {
    recent: (a, b) => stepOf(b) - stepOf(a) || byName(a, b),
    az: byName,
    type: (a, b) => compareNames(a.type, b.type) || byName(a, b),
  } satisfies Record<HistorySort, typeof byName>;
  return things.toSorted(orders[sort]);
}
