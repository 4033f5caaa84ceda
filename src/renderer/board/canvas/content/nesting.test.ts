import { expect, test } from 'vitest';
import { innermostNest, NestingTree } from './nesting';

const item = (id: string, inside?: string, folded = false) => ({ id, inside, folded, nests: true });

test('folding a place hides what lies inside at any depth, open or not', () => {
  const tree = new NestingTree([
    item('city', undefined, true),
    item('inn', 'city'),
    item('cellar', 'inn'),
    item('road'),
  ]);
  const hidden = (...named: string[]) =>
    ['city', 'inn', 'cellar', 'road'].filter((id) => tree.isHidden(id, new Set(named)));
  expect(hidden()).toEqual(['inn', 'cellar']);
  expect(hidden('inn')).toEqual(['inn', 'cellar']);
  // As a name on a map it couldn't be unfolded.
  expect(hidden('city')).toEqual([]);
  expect(tree.depth('cellar')).toBe(2);
});

test('cards that lie inside each other or themselves still come to an end', () => {
  const tree = new NestingTree([item('a', 'b'), item('b', 'a'), item('c', 'c'), item('d', 'gone')]);
  expect(tree.parent('a')).toBeNull();
  expect(tree.parent('b')).toBe('a');
  expect(tree.descendants('a')).toEqual(['b']);
  expect([tree.parent('c'), tree.parent('d')]).toEqual([null, null]);
});

test('nothing lies inside a card that is no building or place', () => {
  const tree = new NestingTree([{ ...item('mira'), nests: false }, item('hat', 'mira')]);
  expect(tree.parent('hat')).toBeNull();
});

test('a drop goes into the smallest place around it', () => {
  const city = { id: 'city', box: { x: 0, y: 0, w: 900, h: 900 } };
  const inn = { id: 'inn', box: { x: 100, y: 100, w: 200, h: 200 } };
  expect(innermostNest({ x: 300, y: 300 }, [city, inn])?.id).toBe('inn');
  expect(innermostNest({ x: 301, y: 300 }, [city, inn])?.id).toBe('city');
  expect(innermostNest({ x: 901, y: 0 }, [city, inn])).toBeNull();
});
