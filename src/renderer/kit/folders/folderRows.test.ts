import { expect, test } from 'vitest';
import { arrangedItems, type FolderSort, folderTree, shownIds } from './folderRows';

const items = ['c', 'a', 'b', 'd'].map((name, rank) => ({ id: name, name, rank }));
const value = { folders: ['Act 1/Caves', 'Empty'], of: { c: 'Act 1/Caves', d: 'Act 1' } };
const treeBy = (by: FolderSort['by'], isDescending = false, order?: string[]) =>
  folderTree({ ...value, order }, items, { by, isDescending }, { type: ({ rank }) => rank });

test('folders hold folders, also those that only a path names', () => {
  expect(treeBy('name')).toMatchObject({
    folders: [
      { name: 'Act 1', items: [{ id: 'd' }], folders: [{ name: 'Caves', items: [{ id: 'c' }] }] },
      { name: 'Empty', items: [] },
    ],
    items: [{ id: 'a' }, { id: 'b' }],
  });
});

test('what was never arranged comes after what was', () => {
  expect(treeBy('custom', false, ['b']).items.map(({ id }) => id)).toEqual(['b', 'a']);
  expect(treeBy('type', true).items.map(({ id }) => id)).toEqual(['b', 'a']);
});

test('what is dropped beside another thing goes into its folder', () => {
  const shown = shownIds(treeBy('name'));
  expect(shown).toEqual(['a', 'b', 'd', 'c']);
  const next = arrangedItems(value, shown, ['b', 'c'], { id: 'd', isAfter: true });
  expect(next.order).toEqual(['a', 'd', 'b', 'c']);
  expect(next.of).toEqual({ b: 'Act 1', c: 'Act 1', d: 'Act 1' });
  expect(arrangedItems(value, shown, ['d'], { id: 'd', isAfter: true })).toBe(value);
});

test('what a search hides stays where it was while others are dragged', () => {
  const ordered = { ...value, order: ['x', 'a', 'b', 'y', 'z', 'd'] };
  const next = arrangedItems(ordered, ['a', 'b', 'd'], ['b'], { id: 'd', isAfter: true });
  expect(next.order).toEqual(['x', 'a', 'y', 'z', 'd', 'b']);
});
