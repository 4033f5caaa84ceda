import { compareNames } from '@shared/basics/byName';
import type { FolderValue } from '@shared/folders/itemFolders';

export interface FolderItem {
  id: string;
  name: string;
}

/** What things in folders can be sorted by, besides their names and the game master's own order. */
export interface SortKeys<Item> {
  modified?: (item: Item) => string;
  created?: (item: Item) => string;
  type?: (item: Item) => number | string;
}

export interface FolderSort {
  by: 'custom' | 'name' | 'modified' | 'created' | 'type';
  isDescending: boolean;
}

/** A folder with what lies in it. */
export interface FolderNode<Item> {
  /** Empty for what lies in no folder. */
  path: string;
  name: string;
  folders: FolderNode<Item>[];
  items: Item[];
}

/** The folders as a tree. A folder that is only named as a part of another's path is there, too. */
export function folderTree<Item extends FolderItem>(
  { folders, of, order = [] }: FolderValue,
  items: readonly Item[],
  sort: FolderSort,
  keys: SortKeys<Item> = {},
): FolderNode<Item> {
  const top: FolderNode<Item> = { path: '', name: '', folders: [], items: [] };
  const nodes = new Map([['', top]]);
  const nodeOf = (path: string): FolderNode<Item> => {
    const known = nodes.get(path);
    if (known) return known;
    const parent = nodeOf(parentOf(path));
    const node = { path, name: path.slice(path.lastIndexOf('/') + 1), folders: [], items: [] };
    nodes.set(path, node);
    parent.folders.push(node);
    return node;
  };
  for (const path of sortFolders(folders, sort)) nodeOf(path);
  for (const item of sortItems(items, sort, keys, order))
    nodeOf(of[item.id] ?? '').items.push(item);
  return top;
}

/** Folders have no dates: but for their names, they stay as they were put. */
function sortFolders(folders: readonly string[], { by, isDescending }: FolderSort): string[] {
  if (by === 'custom') return [...folders];
  const sorted = folders.toSorted(compareNames);
  return by === 'name' && isDescending ? sorted.reverse() : sorted;
}

export const parentOf = (path: string): string =>
  path.includes('/') ? path.slice(0, path.lastIndexOf('/')) : '';

function sortItems<Item extends FolderItem>(
  items: readonly Item[],
  { by, isDescending }: FolderSort,
  keys: SortKeys<Item>,
  order: readonly string[],
): Item[] {
  const places = new Map(order.map((id, at) => [id, at]));
  // What was never arranged comes last, by name.
  const sortValue =
    by === 'custom'
      ? ({ id }: Item) => places.get(id) ?? Number.POSITIVE_INFINITY
      : by === 'name'
        ? () => 0
        : (keys[by] ?? (() => 0));
  const compare = (a: Item, b: Item) => {
    const [first, second] = [sortValue(a), sortValue(b)];
    if (first === second) return compareNames(a.name, b.name);
    return first < second ? -1 : 1;
  };
  const sorted = items.toSorted(compare);
  return isDescending && by !== 'custom' ? sorted.reverse() : sorted;
}

/** Every folder as the tree shows them, each before those in it. */
export const folderPaths = <Item>({ folders }: FolderNode<Item>): string[] =>
  folders.flatMap((folder) => [folder.path, ...folderPaths(folder)]);

/** The ids of all items as the tree shows them. */
export function shownIds<Item extends FolderItem>(node: FolderNode<Item>): string[] {
  return [...node.items.map(({ id }) => id), ...node.folders.flatMap(shownIds)];
}

/** Puts these items before or after another one, in its folder, and keeps that as the order. */
export function arrangedItems(
  value: FolderValue,
  shown: readonly string[],
  ids: readonly string[],
  beside: { id: string; isAfter: boolean },
): FolderValue {
  const others = shown.filter((id) => !ids.includes(id));
  const at = others.indexOf(beside.id);
  if (at < 0) return value;
  const order = others.toSpliced(at + (beside.isAfter ? 1 : 0), 0, ...ids);
  // What a search hides, or History holds, stays behind whatever stood before it.
  const before = (value.order ?? []).filter((id) => !ids.includes(id));
  for (const [place, id] of before.entries()) {
    if (!shown.includes(id)) order.splice(order.indexOf(before[place - 1] ?? '') + 1, 0, id);
  }
  const folder = value.of[beside.id];
  const of = Object.fromEntries(Object.entries(value.of).filter(([id]) => !ids.includes(id)));
  if (folder) for (const id of ids) of[id] = folder;
  return { ...value, of, order };
}
