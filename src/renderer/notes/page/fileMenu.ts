import type { MenuItem } from '@renderer/kit';
import { IS_WEB } from '@renderer/store/site';
import { act, query } from '@renderer/store/useWindow';
import type { NoteDocView } from '@shared/notes/noteDocs';
import { findHeadings } from '../contents/changeSections';
import { readAgain } from '../import/update/offerCardChanges';
import { cardLinkItems } from '../library/cardLinkItems';
import { openInWord, reimportNote, removeNotes, saveNoteCopy } from '../library/noteActions';
import { askTitle, duplicateNote, linkNote, OPEN_LABELS } from '../library/noteMenus';
import { tellSaved } from '../saveNote';

const SHORT = { dateStyle: 'medium', timeStyle: 'short' } as const;

/**
 * What can be done with the file of an open note. `endWriting` stores what is being written on it and
 * answers whether that worked: a text that is changed here would else be written over.
 */
export function fileMenu(doc: NoteDocView, endWriting: () => Promise<boolean>): MenuItem[] {
  const { id, kind, title, meta, versions } = doc;
  const change = (how: () => Promise<unknown>) => async () => {
    if (await endWriting()) await how();
  };
  return [
    {
      label: OPEN_LABELS[kind],
      hidden: IS_WEB,
      onClick: () => void openInWord(id, kind === 'word'),
    },
    {
      label: IS_WEB ? 'Download file' : 'Open file location',
      hint: IS_WEB ? undefined : 'Shows the file in your file manager',
      onClick: () => void query('notedoc:showInFolder', { id }),
    },
    {
      label: 'Save a copy as Word…',
      hidden: kind === 'picture' || IS_WEB,
      onClick: () => void saveNoteCopy(id),
    },
    { label: 'Rename…', onClick: () => askTitle(doc) },
    {
      label: 'Save as a new note',
      hint: 'A copy beside this one; this one stays as it is',
      onClick: () => void duplicateNote(id),
    },
    'separator',
    {
      label: 'Re-import file…',
      hint: 'A new copy of the file; this one stays under Earlier versions',
      onClick: change(() => reimportNote(id)),
    },
    ...cardLinkItems({ name: title, cardId: meta.card, onLink: (card) => linkNote(doc, card) }),
    {
      label: 'Find headings…',
      hint: 'Lines that read like headings; you tick which',
      hidden: kind === 'picture',
      onClick: change(() => findHeadings(id)),
    },
    {
      label: 'Read again with AI…',
      hint: 'The AI reads the whole note again and proposes card changes',
      hidden: kind === 'picture',
      onClick: change(() => readAgain(id)),
    },
    {
      label: `Earlier versions (${versions.length})`,
      hidden: versions.length === 0,
      items: versions.map(({ file, at }) => ({
        label: `${new Date(at).toLocaleString(undefined, SHORT)} · Bring back`,
        onClick: change(async () => tellSaved((await act('notedoc:restore', { id, file })) ?? [])),
      })),
    },
    'separator',
    { label: 'Move to History', danger: true, onClick: () => void removeNotes([id]) },
  ];
}
