import type { PartyMember } from '@shared/desk/deskView';

export const PARTY_SORTS = [
  { value: 'custom', label: 'Custom (drag to arrange)' },
  { value: 'name', label: 'Name' },
  { value: 'ac', label: 'AC' },
  { value: 'hp', label: 'HP' },
  { value: 'level', label: 'Level' },
  { value: 'pp', label: 'PP' },
] as const;
export type PartySort = (typeof PARTY_SORTS)[number]['value'];

export interface PartyOrder {
  sortBy: PartySort;
  isDescending: boolean;
  /** The cards as they were arranged by hand; who joined later stands at the end. */
  order: string[];
}

const NUMBERS: Record<
  Exclude<PartySort, 'custom' | 'name'>,
  (one: PartyMember) => number | null
> = {
  ac: ({ ac }) => Number.parseInt(ac, 10) || null,
  hp: ({ currentHp }) => currentHp,
  level: ({ level }) => level,
  pp: ({ passivePerception }) => passivePerception,
};

/** Who has no such number comes first, and last when the order is turned round. */
export function sortParty(party: readonly PartyMember[], by: PartyOrder): PartyMember[] {
  const { sortBy, isDescending, order } = by;
  if (sortBy === 'custom') {
    const place = ({ id }: PartyMember) => (order.includes(id) ? order.indexOf(id) : order.length);
    return party.toSorted((a, b) => place(a) - place(b));
  }
  const sorted =
    sortBy === 'name'
      ? party.toSorted((a, b) => a.name.localeCompare(b.name))
      : party.toSorted((a, b) => {
          const [first, second] = [a, b].map((one) => NUMBERS[sortBy](one) ?? -1) as [
            number,
            number,
          ];
          return first - second;
        });
  return isDescending ? sorted.reverse() : sorted;
}

/** A row dropped on another takes its place. */
export function moveMember(shown: readonly PartyMember[], dragged: string, target: string) {
  const ids = shown.map(({ id }) => id);
  const to = ids.indexOf(target);
  const order = ids.filter((id) => id !== dragged);
  order.splice(to, 0, dragged);
  return { order, sortBy: 'custom' as const, isDescending: false };
}
