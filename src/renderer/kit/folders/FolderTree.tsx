import type { FolderKind, FolderValue } from '@shared/folders/itemFolders';
import { type KeyboardEvent, type MouseEvent, type ReactNode, useState } from 'react';
import { Button } from '../buttons/Button';
import { ContextMenu } from '../menus/ContextMenu';
import type { MenuItem } from '../menus/MenuItem';
import { useMenu } from '../menus/useMenu';
import { NOTHING_PICKED, pickRow } from '../panels/picking';
import {
  type FolderItem,
  type FolderNode,
  folderPaths,
  folderTree,
  type SortKeys,
  shownIds,
} from './folderRows';
import { type FolderStore, folderStore } from './folderStore';
import { treeMenus } from './treeMenus';
import { useFolderDrop } from './useFolderDrop';
import { useFolderSort } from './useFolderMenus';

export interface FolderTreeProps<Item extends FolderItem> {
  kind: FolderKind | FolderStore;
  folders: FolderValue;
  items: readonly Item[];
  /** In place of the folders: what belongs together, such as all at one place. One without a name is a plain list. */
  groups?: readonly (readonly [name: string, items: readonly Item[]])[];
  currentId?: string | null;
  onOpen: (item: Item) => void;
  /** What a middle click does. */
  onOpenBeside?: (item: Item) => void;
  /** What a row says. */
  render: (item: Item) => ReactNode;
  /** What stands open under a row. */
  detail?: (item: Item) => ReactNode;
  itemMenu: (item: Item) => MenuItem[];
  /** What a folder's menu offers besides new things in it and its name. */
  folderMenu?: (folder: FolderNode<Item>) => MenuItem[];
  /** What can be done with several at once, besides moving them. */
  manyMenu?: (ids: string[]) => MenuItem[];
  /** Stands before the name of a folder. */
  folderMark?: (path: string, isOpen: boolean) => ReactNode;
  /** Stands beside a row, as a button of its own. */
  beside?: (item: Item) => ReactNode;
  /** Above the folders, with how they are sorted. */
  heading?: string;
  /** Folders stand before what is in none. */
  foldersFirst?: boolean;
  /** What one of them is called: "encounter". */
  noun: string;
  /** What "Type" is called here when one sorts by it. */
  typeLabel?: string;
  /** Makes one in that folder; "" is none. */
  newItem?: (folder: string) => void;
  sortKeys?: SortKeys<Item>;
  removeMany: (ids: string[]) => void;
}

/** Things in folders, to open, sort and put in order: one, or several with Shift or Ctrl. */
export function FolderTree<Item extends FolderItem>(props: FolderTreeProps<Item>) {
  const { kind, folders, items, groups, noun, sortKeys, removeMany } = props;
  const store = folderStore(kind);
  const sorting = useFolderSort(store.kind, sortKeys, props.typeLabel);
  const { sort, menu: sortMenu, sortByHand } = sorting;
  const [chosen, setChosen] = useState(NOTHING_PICKED);
  const [closed, setClosed] = useState<ReadonlySet<string>>(new Set());
  const [menu, setMenu] = useState<{ x: number; y: number; items: MenuItem[] } | null>(null);

  const tree = folderTree(folders, items, sort, sortKeys);
  const shown = groups ? groups.flatMap(([, of]) => of.map(({ id }) => id)) : shownIds(tree);
  const picked = shown.filter((id) => chosen.keys.has(id));
  const drop = useFolderDrop({
    store,
    folders,
    paths: folderPaths(tree),
    noun,
    shown,
    isFixed: !!groups,
    sortByHand,
  });
  const menus = treeMenus(props, sortMenu);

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

  const row = (item: Item) => {
    const ids = picked.includes(item.id) ? picked : [item.id];
    return (
      <li
        key={item.id}
        data-drop={drop.sideOf(item.id)}
        onContextMenu={(event) => openMenu(event, menus.items(item, ids))}
      >
        {props.beside?.(item)}
        <button
          type="button"
          className="tree-row"
          aria-current={item.id === props.currentId || undefined}
          data-picked={(picked.length > 1 && picked.includes(item.id)) || undefined}
          {...drop.item(item.id, ids)}
          onClick={(event) => {
            const isSeveral = event.shiftKey || event.ctrlKey || event.metaKey;
            // One that is open already stays picked when it is clicked again.
            setChosen(pickRow(isSeveral ? chosen : NOTHING_PICKED, item.id, shown, event));
            if (!isSeveral) props.onOpen(item);
          }}
          onAuxClick={({ button }) => {
            if (button === 1) props.onOpenBeside?.(item);
          }}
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
      {props.folderMark?.(key, !closed.has(key))}
      {name}
      {(closed.has(key) || groups || props.folderMark) && <small>{count}</small>}
    </>
  );
  const folder = (node: FolderNode<Item>): ReactNode => {
    const { path, name } = node;
    return (
      <li key={`folder ${path}`} className="tree-folder">
        <button
          type="button"
          className="tree-head"
          aria-expanded={!closed.has(path)}
          {...drop.folder(path)}
          onClick={() => toggle(path)}
          onContextMenu={(event) => openMenu(event, menus.folder(node))}
        >
          {folderHead(path, name, shownIds(node).length)}
        </button>
        {!closed.has(path) && <ul>{inside(node)}</ul>}
      </li>
    );
  };

  const inside = (node: FolderNode<Item>): ReactNode[] => {
    const parts = [node.items.map(row), node.folders.map(folder)];
    return (props.foldersFirst ? parts.reverse() : parts).flat();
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
      onContextMenu={(event) => openMenu(event, menus.list())}
      {...drop.list}
    >
      {props.heading && <TreeHeading heading={props.heading} sorting={sorting} />}
      <ul>
        {groups
          ? groups.map(([name, of]) =>
              name === '' ? (
                of.map(row)
              ) : (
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
              ),
            )
          : inside(tree)}
      </ul>
      {menu && <ContextMenu {...menu} onClose={() => setMenu(null)} />}
    </div>
  );
}

interface TreeHeadingProps {
  heading: string;
  sorting: ReturnType<typeof useFolderSort>;
}

function TreeHeading({ heading, sorting }: TreeHeadingProps) {
  const { menu, button } = useMenu('Sort the list', () => sorting.menu.items!);
  return (
    <div className="tree-heading">
      <h3 className="caps">{heading}</h3>
      <Button look="bar" title="Custom is your own order, by dragging" {...button}>
        Sort: {sorting.label} ▾
      </Button>
      {menu}
    </div>
  );
}
