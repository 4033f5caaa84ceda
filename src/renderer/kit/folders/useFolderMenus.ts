import { readStored, writePref } from '@renderer/store/preferences/storage';
import { windowStore } from '@renderer/store/stores';
import { compareNames } from '@shared/basics/byName';
import type { FolderKind, FolderValue } from '@shared/folders/itemFolders';
import { askName } from '../asks/askName';
import type { MenuEntry } from '../menus/MenuItem';
import type { FolderSort, SortKeys } from './folderRows';
import { type FolderStore, folderStore } from './folderStore';

/** What folders are in stands between slashes, so no name can have one. */
export const folderNamed = (typed: string): string => typed.replaceAll('/', '-');

export const MOVE_TO_FOLDER = 'Move to folder';

/** Each folder, a new one, or none. */
export function moveToFolderMenu(
  kind: FolderKind | FolderStore,
  { folders, of }: FolderValue,
  ids: string[],
  label = MOVE_TO_FOLDER,
): MenuEntry {
  const { move } = folderStore(kind);
  const isIn = (folder: string) => ids.every((id) => (of[id] ?? '') === folder);
  const onDone = (typed: string) => move(ids, folderNamed(typed));
  return {
    label,
    items: [
      ...folders.toSorted(compareNames).map((folder) => ({
        label: folder.replaceAll('/', ' › '),
        checked: isIn(folder),
        onClick: () => void move(ids, folder),
      })),
      'separator',
      {
        label: 'New folder…',
        onClick: () => askName({ title: 'New folder', label: 'Folder name', value: '', onDone }),
      },
      {
        label: 'No folder',
        disabled: isIn(''),
        onClick: () => void move(ids, ''),
      },
    ],
  };
}

/** Asks for the name of a new folder, inside another one or at the top. */
export function askNewFolder(kind: FolderKind | FolderStore, inside = ''): void {
  const onDone = (typed: string) => {
    const name = folderNamed(typed);
    return folderStore(kind).add(inside ? `${inside}/${name}` : name);
  };
  askName({ title: 'New folder', label: 'Folder name', value: '', onDone });
}

const SORT_LABELS: Record<FolderSort['by'], string> = {
  custom: 'Custom (drag to arrange)',
  name: 'Name',
  modified: 'Date modified',
  created: 'Date created',
  type: 'Type',
};

const BY_HAND: FolderSort = { by: 'custom', isDescending: false };

const sortKey = (kind: string) => `cv-sort-${kind}`;
const useSorts = windowStore<Record<string, FolderSort>>(() => ({}));

/** How a list is sorted on this computer: for whatever follows its order, too. */
export const useSortOf = (kind: string): FolderSort =>
  useSorts((sorts) => sorts[kind]) ?? storedSort(kind);

const storedSort = (kind: string): FolderSort => ({
  ...BY_HAND,
  ...readStored(sortKey(kind), BY_HAND),
});

/** The sorting of a list, and the menu to choose it. */
export function useFolderSort<Item>(
  kind: string,
  keys: SortKeys<Item> = {},
  typeLabel = SORT_LABELS.type,
) {
  const sort = useSortOf(kind);
  const choose = (change: Partial<FolderSort>) => {
    const next = { ...sort, ...change };
    useSorts.setState({ [kind]: next });
    writePref(sortKey(kind), JSON.stringify(next));
  };
  const kinds = (['custom', 'name', 'modified', 'created', 'type'] as const).filter(
    (by) => by === 'custom' || by === 'name' || keys[by],
  );
  const menu: MenuEntry = {
    label: 'Sort by',
    items: [
      ...kinds.map((by) => ({
        label: by === 'type' ? typeLabel : SORT_LABELS[by],
        checked: sort.by === by,
        onClick: () => choose({ by }),
      })),
      'separator',
      ...[false, true].map((isDescending) => ({
        label: isDescending ? 'Descending' : 'Ascending',
        checked: sort.isDescending === isDescending,
        disabled: sort.by === 'custom',
        onClick: () => choose({ isDescending }),
      })),
    ],
  };
  const arrow = sort.isDescending ? '↓' : '↑';
  const label = sort.by === 'custom' ? 'Custom' : `${SORT_LABELS[sort.by]} ${arrow}`;
  return { sort, label, menu, sortByHand: () => choose(BY_HAND) };
}
