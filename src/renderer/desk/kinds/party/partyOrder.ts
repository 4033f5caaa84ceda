import { typedNumber } from '@renderer/stats/signed';
import type { PartyMember } from '@shared/desk/deskView';
import { type NameForm, partyName } from './partyNames';

export const PARTY_SORTS = [
  { value: 'custom', label: 'Custom (drag to arrange)' },
  { value: 'name', label: 'Name' },
  { value: 'ac', label: 'AC' },
  { value: 'hp', label: 'HP' },
  { value: 'level', label: 'Level' },
  { value: 'pp', label: 'PP' },
] as const;
type PartySort = (typeof PARTY_SORTS)[number]['value'];

export interface PartyOrder {
  partySort: { by: PartySort; desc: boolean };
  /** The cards as they were arranged by hand; who joined later stands at the end. */
  partyOrder: string[];
  partyName: NameForm;
}

const NUMBERS: Record<
  Exclude<PartySort, 'custom' | 'name'>,
  (one: PartyMember) => number | null
> = {
  ac: ({ ac }) => typedNumber(ac),
  hp: ({ currentHp }) => currentHp,
  level: ({ level }) => level,
  pp: ({ passivePerception }) => passivePerception,
};

/** Who has no such number comes first, and last when the order is turned round. */
export function sortParty(party: readonly PartyMember[], order: PartyOrder): PartyMember[] {
  const { partySort, partyOrder } = order;
  const { by, desc } = partySort;
  if (by === 'custom') {
    const place = ({ id }: PartyMember) =>
      partyOrder.includes(id) ? partyOrder.indexOf(id) : partyOrder.length;
    return party.toSorted((a, b) => place(a) - place(b));
  }
  const shown = (one: PartyMember) => partyName(one, order.partyName);
  const number = (one: PartyMember) =>
    by === 'name' ? 0 : (NUMBERS[by](one) ?? Number.MIN_SAFE_INTEGER);
  const sorted = party.toSorted((a, b) =>
    by === 'name' ? shown(a).localeCompare(shown(b)) : number(a) - number(b),
  );
  return desc ? sorted.reverse() : sorted;
}

/** A row dropped on another takes its place. */
export function movePc(shown: readonly PartyMember[], draggedId: string, targetId: string) {
  const ids = shown.map(({ id }) => id);
  const partyOrder = ids.filter((id) => id !== draggedId);
  partyOrder.splice(ids.indexOf(targetId), 0, draggedId);
  return { partyOrder, partySort: { by: 'custom' as const, desc: false } };
}
