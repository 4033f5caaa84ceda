import {
  askName,
  type MenuItem,
  MOVE_TO_FOLDER,
  moveToFolderMenu,
  openDialog,
} from '@renderer/kit';
import type { FolderNode } from '@renderer/kit/folders/folderRows';
import { openCharSheet } from '@renderer/stats/ai/openCharSheet';
import { IS_WEB } from '@renderer/store/site';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, query } from '@renderer/store/useWindow';
import type { FolderValue } from '@shared/folders/itemFolders';
import type { NoteDocView, NotesScreenView } from '@shared/notes/noteDocs';
import { changeMeta } from '../changeNote';
import { CombineDialog } from './CombineDialog';
import { cardLinkItems } from './cardLinkItems';
import { deleteFolder, openInWord, removeNotes, saveNoteCopy } from './noteActions';
import { noteFolders } from './noteFolders';
import { openDoc } from './useOpenNotes';

type Doc = NoteDocView & { name: string };

export const OPEN_LABELS = {
  word: 'Open in Word',
  pdf: 'Open the PDF',
  picture: 'Open the picture',
  text: 'Open the file',
} satisfies Record<NoteDocView['kind'], string>;

export const starNote = (id: string, on: boolean) => void act('notes:star', { id, on });

export const linkNote = ({ id }: NoteDocView, card: string | null) =>
  void changeMeta(id, (meta) => ({ ...meta, card: card ?? undefined }));

export const askTitle = ({ id, title }: NoteDocView) =>
  askName({
    title: `Rename ${title}`,
    label: 'Note title',
    value: title,
    maxLength: 200,
    onDone: (next) => act('notedoc:rename', { id, title: next }),
  });

export async function duplicateNote(id: string): Promise<void> {
  if (!(await saveTypedTexts())) return;
  const copy = await act('notedoc:duplicate', { id });
  if (copy) openDoc(copy);
}

export function noteMenu(doc: Doc, { starred }: NotesScreenView, folders: FolderValue): MenuItem[] {
  const { id, kind, title, meta } = doc;
  const isStarred = starred.includes(id);
  return [
    { label: 'Open', onClick: () => openDoc(id) },
    { label: 'Open in a new tab', onClick: () => openDoc(id, { isNewTab: true }) },
    {
      label: OPEN_LABELS[kind],
      hidden: IS_WEB,
      onClick: () => void openInWord(id, kind === 'word'),
    },
    { label: isStarred ? 'Unstar' : 'Star', onClick: () => starNote(id, !isStarred) },
    {
      label: IS_WEB ? 'Download file' : 'Open file location',
      hint: IS_WEB ? undefined : 'Shows the file in your file manager',
      onClick: () => void query('notedoc:showInFolder', { id }),
    },
    'separator',
    { label: 'Rename…', onClick: () => askTitle(doc) },
    { label: 'Duplicate', onClick: () => void duplicateNote(id) },
    {
      label: 'Save a copy as Word…',
      hidden: kind === 'picture' || IS_WEB,
      onClick: () => void saveNoteCopy(id),
    },
    characterCard([id]),
    moveToFolderMenu(noteFolders, folders, [id]),
    'separator',
    ...cardLinkItems({ name: title, cardId: meta.card, onLink: (card) => linkNote(doc, card) }),
    'separator',
    { label: 'Move to History', danger: true, onClick: () => void removeNotes([id]) },
  ];
}

const characterCard = (docIds: string[]): MenuItem => ({
  label: 'Make a character card…',
  hint: 'An AI reads the character sheet in it; you choose what to keep',
  onClick: () => openCharSheet({ entityId: null, docIds }),
});

/** Of several notes that are picked. */
export function combineMenu(docs: readonly NoteDocView[], ids: readonly string[]): MenuItem[] {
  const picked = docs.filter(({ id }) => ids.includes(id));
  return [
    {
      label: `Combine ${ids.length} notes…`,
      hint: 'A new note made of these, in the order you choose',
      disabled: picked.filter(({ kind }) => kind !== 'picture').length < 2,
      onClick: () => openDialog((onClose) => <CombineDialog docs={picked} onClose={onClose} />),
    },
    characterCard(picked.map(({ id }) => id)),
  ];
}

export function folderMenu(
  { path, name }: FolderNode<Doc>,
  { folderLinks, folders, docs }: NotesScreenView,
): MenuItem[] {
  const parent = path.slice(0, Math.max(0, path.lastIndexOf('/')));
  const isInside = (folder: string) => folder === path || folder.startsWith(`${path}/`);
  const own = docs.filter(({ folder }) => folder === path).map(({ id }) => id);
  const count = docs.filter(({ folder }) => isInside(folder)).length;
  const moveTo = (folder: string) =>
    void noteFolders.rename(path, folder ? `${folder}/${name}` : name);
  return [
    ...cardLinkItems({
      name,
      cardId: folderLinks[path],
      onLink: (card) => void act('notes:folder', { action: 'link', path, card }),
    }),
    'separator',
    {
      label: MOVE_TO_FOLDER,
      items: [
        { label: 'Top level', disabled: parent === '', onClick: () => moveTo('') },
        ...folders
          .filter((folder) => folder !== parent && !isInside(folder))
          .map((folder) => ({
            label: folder.replaceAll('/', ' › '),
            onClick: () => moveTo(folder),
          })),
      ],
    },
    {
      label: `Take the notes out (${parent ? `into ${parent.split('/').at(-1)}` : 'top level'})`,
      disabled: own.length === 0,
      onClick: () => void noteFolders.move(own, parent),
    },
    'separator',
    {
      label: count > 0 ? `Delete folder (${count} notes to History)` : 'Delete folder',
      hint: 'Notes in it move to History',
      danger: true,
      onClick: () => void deleteFolder(path, count),
    },
  ];
}
