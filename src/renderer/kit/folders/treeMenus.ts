import { act } from '@renderer/store/useWindow';
import { askName } from '../asks/askName';
import type { MenuEntry, MenuItem } from '../menus/MenuItem';
import type { FolderTreeProps } from './FolderTree';
import { type FolderItem, type FolderNode, parentOf } from './folderRows';
import { type FolderStore, folderStore } from './folderStore';
import { askNewFolder, folderNamed, MOVE_TO_FOLDER, moveToFolderMenu } from './useFolderMenus';

/** What a right-click offers in a tree of folders. */
export function treeMenus<Item extends FolderItem>(
  {
    kind,
    folders,
    groups,
    itemMenu,
    folderMenu,
    manyMenu = () => [],
    noun,
    newItem,
    removeMany,
  }: FolderTreeProps<Item>,
  sortMenu: MenuEntry,
) {
  return {
    /** Beside everything. */
    list: (): MenuItem[] => [
      { label: `New ${noun}`, hidden: !newItem, onClick: () => newItem!('') },
      { label: 'New folder…', hidden: !!groups, onClick: () => askNewFolder(kind) },
      'separator',
      { ...sortMenu, hidden: !!groups },
    ],
    folder: (node: FolderNode<Item>): MenuItem[] => [
      { label: `New ${noun} here`, hidden: !newItem, onClick: () => newItem!(node.path) },
      { label: 'New folder inside…', onClick: () => askNewFolder(kind, node.path) },
      { label: 'Rename…', onClick: () => askFolderName(folderStore(kind), node.path, node.name) },
      'separator',
      ...(folderMenu?.(node) ?? [
        {
          label: 'Remove folder',
          hint: `Every ${noun} in it stays`,
          hidden: typeof kind !== 'string',
          onClick: () => {
            if (typeof kind !== 'string') return;
            void act('folders:edit', { kind, action: 'remove', name: node.path });
          },
        },
      ]),
    ],
    /** Of an item, or of all that are picked with it. */
    items: (item: Item, ids: string[]): MenuItem[] => {
      if (ids.length === 1) {
        const move = moveToFolderMenu(kind, folders, ids);
        return itemMenu(item).map((entry) =>
          entry !== 'separator' && entry.label === MOVE_TO_FOLDER ? move : entry,
        );
      }
      const many = `${ids.length} ${noun}s`;
      return [
        ...manyMenu(ids),
        moveToFolderMenu(kind, folders, ids, `Move ${many} to folder`),
        'separator',
        { label: `Move ${many} to History`, danger: true, onClick: () => removeMany(ids) },
      ];
    },
  };
}

function askFolderName(store: FolderStore, path: string, name: string): void {
  const around = parentOf(path);
  const onDone = (typed: string) => {
    const to = folderNamed(typed);
    return store.rename(path, around ? `${around}/${to}` : to);
  };
  askName({ title: `Rename ${name}`, label: 'Folder name', value: name, onDone });
}
