import { expect, test } from 'vitest';
import { readBuilding } from './building';
import { layOver } from './buildingDraft';

test.each([
  { there: { keeper: true }, keepers: ['Wren'] },
  { there: { keeper: true, removed: true }, keepers: ['Wren', 'Marl'] },
  { there: {}, keepers: ['Marl'] },
])('a house has one keeper: $keepers', ({ there, keepers }) => {
  const house = (patrons: object[]) => readBuilding({ building_kind: 'tavern', patrons });
  const now = house([{ id: 'w', name: 'Wren', ...there }]);
  const { patrons } = layOver(now, house([{ id: 'm', name: 'Marl', keeper: true }]), () => true);
  expect(patrons.filter(({ keeper }) => keeper).map(({ name }) => name)).toEqual(keepers);
});
