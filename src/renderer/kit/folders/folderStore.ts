import { act } from '@renderer/store/useWindow';
import type { FolderKind, FolderValue } from '@shared/folders/itemFolders';

/** Keeps what is done in a tree of folders. */
export interface FolderStore {
  /** Tells one tree from others: what is dragged in one can't be dropped in another. */
  kind: string;
  add(path: string): Promise<unknown>;
  rename(path: string, to: string): Promise<unknown>;
  /** "" takes them out of any folder. */
  move(ids: string[], folder: string): Promise<unknown>;
  /** Puts `ids` where they are in `value`, which has an order now. */
  arrange(value: FolderValue, ids: string[], noun: string): Promise<unknown>;
  /** Left out where folders stay in the order in which they were made. */
  arrangeFolders?(paths: string[]): Promise<unknown>;
}

/** The folders of encounters and prep sheets are kept in one way; who has another brings a store. */
export function folderStore(kind: FolderKind | FolderStore): FolderStore {
  if (typeof kind !== 'string') return kind;
  return {
    kind,
    add: (name) => act('folders:edit', { kind, action: 'add', name }),
    rename: (name, to) => act('folders:edit', { kind, action: 'rename', name, to }),
    move: (ids, folder) => act('folders:move', { kind, ids, folder }),
    arrange: (value, _, noun) =>
      act('folders:set', { kind, value, label: `Arranged the ${noun}s` }),
  };
}
