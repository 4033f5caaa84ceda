import { folderTree, type SortKeys } from '@renderer/kit/folders/folderRows';
import type { FolderStore } from '@renderer/kit/folders/folderStore';
import { useSortOf } from '@renderer/kit/folders/useFolderMenus';
import { act } from '@renderer/store/useWindow';
import type { FolderValue } from '@shared/folders/itemFolders';
import type { NoteDocView, NotesScreenView } from '@shared/notes/noteDocs';

/** Notes know their folders themselves; the rest is kept with them. */
export const noteFolders: FolderStore = {
  kind: 'notes',
  add: (path) => act('notes:folder', { action: 'create', path }),
  rename: (from, to) => act('notes:folder', { action: 'rename', from, to }),
  move: (ids, folder) => act('notedoc:setFolder', { ids, folder }),
  arrange: ({ order, of }, ids) =>
    act('notes:order', { docs: order, move: { ids, folder: of[ids[0]!] ?? '' } }),
  arrangeFolders: (folders) => act('notes:order', { folders }),
};

/** As trees of folders want it. */
export function folderValue({ docs, folders, order }: NotesScreenView): FolderValue {
  const places = new Map(order.folders.map((path, at) => [path, at]));
  const placeOf = (path: string) => places.get(path) ?? Number.POSITIVE_INFINITY;
  return {
    folders: folders.toSorted((a, b) => Math.sign(placeOf(a) - placeOf(b)) || 0),
    of: Object.fromEntries(docs.map(({ id, folder }) => [id, folder])),
    order: [...order.docs],
  };
}

export const KIND_LABELS = { word: 'Word', pdf: 'PDF', text: 'Text', picture: 'Picture' };

/** Trees know their things by name. */
export const named = (doc: NoteDocView) => ({ ...doc, name: doc.title });
export type NamedNote = ReturnType<typeof named>;

export const noteSortKeys: SortKeys<NamedNote> = {
  modified: ({ updatedAt }) => updatedAt,
  created: ({ createdAt }) => createdAt,
  type: ({ kind }) => KIND_LABELS[kind],
};

/** The notes before and after one in its folder, as the list has them. */
export function useNeighbours({ id, folder }: NoteDocView, view: NotesScreenView) {
  const sort = useSortOf(noteFolders.kind);
  const beside = view.docs.filter((doc) => doc.folder === folder).map(named);
  const { items } = folderTree(
    { folders: [], of: {}, order: [...view.order.docs] },
    beside,
    sort,
    noteSortKeys,
  );
  const at = items.findIndex((doc) => doc.id === id);
  return { before: items[at - 1], after: items[at + 1] };
}
