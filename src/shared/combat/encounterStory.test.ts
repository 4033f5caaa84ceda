import { expect, test } from 'vitest';
import { itemDescendants, itemTree, readStory } from './encounterStory';

const item = (id: string, parentId: string | null = null) => ({ id, parentId });
const shown = (items: ReturnType<typeof item>[]) =>
  itemTree(items)
    .map(({ item, depth }) => `${item.id}${depth}`)
    .join(' ');

test('things follow what they lie in, and none is lost', () => {
  expect(shown([item('coin', 'pouch'), item('cart'), item('pouch', 'cart'), item('sign')])).toBe(
    'cart0 pouch1 coin2 sign0',
  );
  expect(shown([item('a', 'b'), item('b', 'a'), item('lost', 'gone')])).toBe('a0 b0 lost0');
  const nested = [...'abcdefgh'].map((id, at) => item(id, at === 0 ? null : 'abcdefgh'[at - 1]));
  expect(shown(nested)).toBe('a0 b1 c2 d3 e4 f5 g6 h0');
});

test('a thing goes with everything in it, in whatever order it was written down', () => {
  const items = [
    item('coin', 'pouch'),
    item('pouch', 'bag'),
    item('bag'),
    item('a', 'b'),
    item('b', 'a'),
  ];
  expect([...itemDescendants(items, 'bag')].sort()).toEqual(['bag', 'coin', 'pouch']);
});

test('a story that does not read is a new one, the same at every reading', () => {
  expect(readStory({ npcs: 'Marl' })).toEqual(readStory(undefined));
  expect(readStory(undefined).checks).toMatchObject([{ skill: 'Perception' }]);
});

test('one damaged line takes no other one along', () => {
  const npcs = [
    { id: 'wen', name: 'Old Wen', notes: 7, entityId: null },
    { id: '', name: 'Nobody', notes: '', entityId: null },
    { id: 'dog', name: 'Her dog', notes: 'Bites' },
  ];
  const { checks, ...story } = readStory(undefined);
  const read = readStory({ ...story, npcs, checks: [{ ...checks[0], skill: 'Insight' }] });
  expect(read.npcs.map(({ name, notes }) => `${name}: ${notes}`)).toEqual([
    'Old Wen: ',
    'Her dog: Bites',
  ]);
  expect(read.checks).toMatchObject([{ skill: 'Insight' }]);
});
