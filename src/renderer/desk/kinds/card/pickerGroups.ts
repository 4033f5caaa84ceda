import type { PickGroup, PickItem } from '@renderer/kit';
import { comparable } from '@shared/basics/nameRank';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { CardBrief } from '@shared/sessions/wordLinks';
import { ENTITY_TYPES } from '@shared/store/cardTypes';

export const SORTS = { az: 'A–Z', za: 'Z–A', new: 'Newest', old: 'Oldest' };
export type Sort = keyof typeof SORTS;

/** What the picker offers: a card, or a region through the card of its place. */
export interface Pickable {
  id: string;
  name: string;
  /** When its card was made; regions don't tell. */
  created?: string;
}

const byName = (a: Pickable, b: Pickable) => a.name.localeCompare(b.name);
const age = ({ created = '' }: Pickable) => created;
const ORDERS: Record<Sort, (a: Pickable, b: Pickable) => number> = {
  az: byName,
  za: (a, b) => byName(b, a),
  new: (a, b) => age(b).localeCompare(age(a)) || byName(a, b),
  old: (a, b) => age(a).localeCompare(age(b)) || byName(a, b),
};

interface Shown {
  sort: Sort;
  searched: string;
  /** The groups that are unfolded, by their names. While something is searched for, all are. */
  unfolded: ReadonlySet<string>;
  /** The cards that are open already. */
  openIds: readonly string[];
  /** Whether the party's place is open already; left out, it isn't offered. */
  hasParty?: boolean;
}

/** What the line of the party's place stands for. */
export const PARTY_PLACE = 'party place';

const FOLD = 'fold ';

/** The group that a picked line folds or unfolds; none when it is something to open. */
export const foldOf = (value: string): string | undefined =>
  value.startsWith(FOLD) ? value.slice(FOLD.length) : undefined;

/** The party's place, cards in groups of their types, then the regions of the map. One alone needs no group. */
export function pickerGroups(
  cards: readonly CardBrief[],
  regions: readonly Pickable[],
  { sort, searched, unfolded, openIds, hasParty }: Shown,
): PickGroup[] {
  const text = comparable(searched.trim());
  const regionIds = new Set(regions.map(({ id }) => id));
  const party: PickItem = {
    value: PARTY_PLACE,
    label: hasParty ? '✓ Party location' : 'Party location',
    words: 'Party location',
  };
  const groups = [
    ...ENTITY_TYPES.map((type) => ({
      name: type === 'OTHER' ? TYPE_LABELS[type] : `${TYPE_LABELS[type]}s`,
      word: TYPE_LABELS[type],
      things: cards.filter(
        (card) =>
          (card.encounter ? 'ENCOUNTER' : card.type) === type &&
          card.status !== 'defunct' &&
          !regionIds.has(card.id),
      ) as Pickable[],
    })),
    { name: 'Regions', word: 'Region', things: regions },
  ];
  const found = groups.flatMap(({ name, word, things }) => {
    const named = things.filter((thing) => comparable(thing.name).includes(text));
    const items = named.toSorted(ORDERS[sort]).map(
      (thing): PickItem => ({
        value: thing.id,
        label: openIds.includes(thing.id) ? `✓ ${thing.name}` : thing.name,
        words: thing.name,
        hint: word,
      }),
    );
    if (items.length < 2) return items.length === 0 ? [] : [{ items }];
    if (text) return [{ title: name, isCounted: true, items }];
    const isOpen = unfolded.has(name);
    const fold = {
      value: FOLD + name,
      label: `${isOpen ? '▾' : '▸'} ${name}`,
      hint: String(items.length),
    };
    return [{ items: isOpen ? [fold, ...items] : [fold] }];
  });
  return hasParty !== undefined && 'party location'.includes(text)
    ? [{ items: [party] }, ...found]
    : found;
}
