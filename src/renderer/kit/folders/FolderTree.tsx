import { useBoard } from '@renderer/store/useBoard';
import type { FolderKind, FolderValue } from '@shared/combat/itemFolders';
import {
  type DragEvent,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  useState,
} from 'react';
import { askName } from '../asks/askName';
import { ContextMenu } from '../menus/ContextMenu';
import type { MenuItem } from '../menus/MenuItem';
import { NOTHING_PICKED, pickRow } from '../panels/picking';
import {
  arrangedItems,
  type FolderItem,
  type FolderNode,
  folderTree,
  parentOf,
  type SortKeys,
  shownIds,
} from './folderRows';
import { askNewFolder, moveItems, moveToFolderMenu, useFolderSort } from './useFolderMenus';

export interface FolderTreeProps<Item extends FolderItem> {
  kind: FolderKind;
  folders: FolderValue;
  items: readonly Item[];
  /** In place of the folders: what belongs together, such as all that happens at one place. */
  groups?: readonly (readonly [name: string, items: readonly Item[]])[];
  currentId?: string | null;
  onOpen: (item: Item) => void;
  /** What a row says. */
  render: (item: Item) => ReactNode;
  /** What stands open under a row. */
  detail?: (item: Item) => ReactNode;
  itemMenu: (item: Item) => MenuItem[];
  /** What one of them is called: "encounter". */
  noun: string;
  /** What "Type" is called here when one sorts by it. */
  typeLabel?: string;
  /** Makes one in that folder; "" is none. */
  newItem?: (folder: string) => void;
  sortKeys?: SortKeys<Item>;
  removeMany: (ids: string[]) => void;
}

/** A line where something is about to be dropped: into a folder, or beside an item. */
type Drop = { folder: string } | { id: string; isAfter: boolean };

/** Things in folders, to open, sort and put in order: one, or several with Shift or Ctrl. */
export function FolderTree<Item extends FolderItem>(props: FolderTreeProps<Item>) {
  const { kind, folders, items, groups, noun, newItem, sortKeys, removeMany } = props;
  const { sort, menu: sortMenu, sortByHand } = useFolderSort(kind, sortKeys, props.typeLabel);
  const [chosen, setChosen] = useState(NOTHING_PICKED);
  const [closed, setClosed] = useState<ReadonlySet<string>>(new Set());
  const [menu, setMenu] = useState<{ x: number; y: number; items: MenuItem[] } | null>(null);
  const [drop, setDrop] = useState<Drop | null>(null);

  const tree = folderTree(folders, items, sort, sortKeys);
  const shown = groups ? groups.flatMap(([, of]) => of.map(({ id }) => id)) : shownIds(tree);
  const picked = shown.filter((id) => chosen.keys.has(id));
  const dragType = `text/cv-${kind}`;

  const toggle = (key: string) =>
    setClosed((before) => {
      const next = new Set(before);
      if (!next.delete(key)) next.add(key);
      return next;
    });
  const openMenu = (event: MouseEvent, entries: MenuItem[]) => {
    event.preventDefault();
    event.stopPropagation();
    // The menu key has no pointer: the menu then opens at what has the focus.
    const box = event.currentTarget.getBoundingClientRect();
    const isByKey = event.clientX === 0 && event.clientY === 0;
    const [x, y] = isByKey ? [box.left + 20, box.bottom] : [event.clientX, event.clientY];
    setMenu({ x, y, items: entries });
  };

  const listMenu = (): MenuItem[] => [
    { label: `New ${noun}`, hidden: !newItem, onClick: () => newItem!('') },
    { label: 'New folder…', hidden: !!groups, onClick: () => askNewFolder(kind) },
    'separator',
    { ...sortMenu, hidden: !!groups },
  ];
  const folderMenu = (path: string, name: string): MenuItem[] => [
    { label: `New ${noun} here`, hidden: !newItem, onClick: () => newItem!(path) },
    { label: 'New folder inside…', onClick: () => askNewFolder(kind, path) },
    { label: 'Rename…', onClick: () => askFolderName(kind, path, name) },
    'separator',
    {
      label: 'Remove folder',
      hint: `Every ${noun} in it stays`,
      onClick: () =>
        void useBoard.getState().act('folders:edit', { kind, action: 'remove', name: path }),
    },
  ];
  const rowMenu = (item: Item): MenuItem[] => {
    const ids = picked.includes(item.id) ? picked : [item.id];
    if (ids.length === 1) {
      const move = moveToFolderMenu(kind, folders, ids);
      const own = props.itemMenu(item);
      return own.map((entry) =>
        entry !== 'separator' && entry.label === 'Move to folder' ? move : entry,
      );
    }
    const many = `${ids.length} ${noun}s`;
    return [
      moveToFolderMenu(kind, folders, ids, `Move ${many} to folder`),
      'separator',
      { label: `Delete ${many} (to History)`, danger: true, onClick: () => removeMany(ids) },
    ];
  };

  const onDrop = (event: DragEvent, to: Drop) => {
    event.preventDefault();
    event.stopPropagation();
    setDrop(null);
    const { act } = useBoard.getState();
    const folder = event.dataTransfer.getData(`${dragType}-folder`);
    if (folder) {
      const into = 'folder' in to ? to.folder : (folders.of[to.id] ?? '');
      const name = folder.slice(parentOf(folder) ? parentOf(folder).length + 1 : 0);
      const next = into ? `${into}/${name}` : name;
      if (next === folder || next.startsWith(`${folder}/`)) return;
      void act('folders:edit', { kind, action: 'rename', name: folder, to: next });
      return;
    }
    const ids = event.dataTransfer.getData(dragType).split(' ').filter(Boolean);
    if (ids.length === 0) return;
    if ('folder' in to) {
      void moveItems(kind, ids, to.folder);
      return;
    }
    const value = arrangedItems(folders, shown, ids, to);
    if (value === folders) return;
    sortByHand();
    void act('folders:set', { kind, value, label: `Arranged the ${noun}s` });
  };
  const target = (to: (event: DragEvent) => Drop) => ({
    onDragOver: (event: DragEvent) => {
      if (groups || !event.dataTransfer.types.some((type) => type.startsWith(dragType))) return;
      event.preventDefault();
      event.stopPropagation();
      const next = to(event);
      setDrop((now) => (JSON.stringify(now) === JSON.stringify(next) ? now : next));
    },
    onDrop: (event: DragEvent) => onDrop(event, to(event)),
  });

  const row = (item: Item) => {
    const isHere = drop && 'id' in drop && drop.id === item.id;
    return (
      <li key={item.id} data-drop={isHere ? (drop.isAfter ? 'after' : 'before') : undefined}>
        <button
          type="button"
          className="tree-row"
          aria-current={item.id === props.currentId || undefined}
          data-picked={(picked.length > 1 && picked.includes(item.id)) || undefined}
          draggable={!groups}
          onDragStart={(event) => {
            const ids = picked.includes(item.id) ? picked : [item.id];
            event.dataTransfer.setData(dragType, ids.join(' '));
            event.dataTransfer.effectAllowed = 'move';
          }}
          onDragEnd={() => setDrop(null)}
          {...target((event) => ({ id: item.id, isAfter: isLowerHalf(event) }))}
          onClick={(event) => {
            const isSeveral = event.shiftKey || event.ctrlKey || event.metaKey;
            // One that is open already stays picked when it is clicked again.
            setChosen(pickRow(isSeveral ? chosen : NOTHING_PICKED, item.id, shown, event));
            if (!isSeveral) props.onOpen(item);
          }}
          onContextMenu={(event) => openMenu(event, rowMenu(item))}
        >
          {props.render(item)}
        </button>
        {props.detail?.(item)}
      </li>
    );
  };
  const folderHead = (key: string, name: string, count: number) => (
    <>
      <i aria-hidden="true">{closed.has(key) ? '▸' : '▾'}</i>
      {name}
      {(closed.has(key) || groups) && <small>{count}</small>}
    </>
  );
  const folder = (node: FolderNode<Item>): ReactNode => {
    const { path, name } = node;
    const isHere = drop && 'folder' in drop && drop.folder === path;
    return (
      <li key={`folder ${path}`} className="tree-folder">
        <button
          type="button"
          className="tree-head"
          aria-expanded={!closed.has(path)}
          data-drop={isHere ? 'into' : undefined}
          draggable
          onDragStart={(event) => event.dataTransfer.setData(`${dragType}-folder`, path)}
          onDragEnd={() => setDrop(null)}
          {...target(() => ({ folder: path }))}
          onClick={() => toggle(path)}
          onContextMenu={(event) => openMenu(event, folderMenu(path, name))}
        >
          {folderHead(path, name, shownIds(node).length)}
        </button>
        {!closed.has(path) && (
          <ul>
            {node.items.map(row)}
            {node.folders.map(folder)}
          </ul>
        )}
      </li>
    );
  };

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Delete' || picked.length === 0) return;
    event.preventDefault();
    removeMany(picked);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its buttons have the focus
    <div
      className="folder-tree"
      onKeyDown={onKeyDown}
      onContextMenu={(event) => openMenu(event, listMenu())}
      {...target(() => ({ folder: '' }))}
    >
      <ul>
        {groups
          ? groups.map(([name, of]) => (
              <li key={name} className="tree-folder">
                <button
                  type="button"
                  className="tree-head"
                  aria-expanded={!closed.has(`group ${name}`)}
                  onClick={() => toggle(`group ${name}`)}
                >
                  {folderHead(`group ${name}`, name, of.length)}
                </button>
                {!closed.has(`group ${name}`) && <ul>{of.map(row)}</ul>}
              </li>
            ))
          : [...tree.items.map(row), ...tree.folders.map(folder)]}
      </ul>
      {menu && <ContextMenu {...menu} onClose={() => setMenu(null)} />}
    </div>
  );
}

function askFolderName(kind: FolderKind, path: string, name: string): void {
  const around = parentOf(path);
  const onDone = (typed: string) => {
    const to = around ? `${around}/${typed}` : typed;
    return useBoard.getState().act('folders:edit', { kind, action: 'rename', name: path, to });
  };
  askName({ title: `Rename ${name}`, label: 'Folder name', value: name, onDone });
}

function isLowerHalf({ clientY, currentTarget }: DragEvent): boolean {
  const { top, height } = currentTarget.getBoundingClientRect();
  return clientY > top + height / 2;
}
