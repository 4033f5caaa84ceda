import type { PartyMember } from '@shared/desk/deskView';
import { expect, test } from 'vitest';
import { moveMember, type PartyOrder, sortParty } from './partyOrder';

const party = [
  { id: 'a', name: 'Tamsin', ac: '14' },
  { id: 'b', name: 'brannoch', ac: '' },
  { id: 'c', name: 'Kesh', ac: '12' },
] as PartyMember[];
const ids = (order: Partial<PartyOrder>) =>
  sortParty(party, { sortBy: 'custom', isDescending: false, order: [], ...order })
    .map(({ id }) => id)
    .join('');

test('the party stands as sorted or as arranged, newcomers last', () => {
  expect(ids({})).toBe('abc');
  expect(ids({ order: ['c', 'gone'] })).toBe('cab');
  expect(ids({ sortBy: 'name' })).toBe('bca');
  expect(ids({ sortBy: 'ac' })).toBe('bca');
  expect(ids({ sortBy: 'ac', isDescending: true })).toBe('acb');
});

test('a row dropped on another takes its place, from above and from below', () => {
  expect(moveMember(party, 'c', 'a').order).toEqual(['c', 'a', 'b']);
  expect(moveMember(party, 'a', 'c').order).toEqual(['b', 'c', 'a']);
});
