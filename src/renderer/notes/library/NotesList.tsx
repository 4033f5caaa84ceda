import { Button, FolderTree, SideMenu, useMenu, useSidePanel } from '@renderer/kit';
import { askNewFolder } from '@renderer/kit/folders/useFolderMenus';
import { IMPORT_SHEET, importCharSheet, SHEET_HINT } from '@renderer/stats/ai/openCharSheet';
import { webLabel } from '@renderer/store/site';
import { useAnswer } from '@renderer/store/useAnswer';
import { query } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import type { UnreadNote } from '@shared/notes/libraryRequests';
import type { NoteDocView, NotesScreenView } from '@shared/notes/noteDocs';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { openNotesImport } from '../import/openImport';
import { notesPlace } from '../notesPlace';
import { useFileDrop } from '../useFileDrop';
import { ChangedInWord } from './ChangedInWord';
import { FindNotes, NoteHits } from './FindNotes';
import { LogRows } from './LogRows';
import { HeadingsToggle, NoteHeadings } from './NoteHeadings';
import { NoteMark } from './NoteMark';
import { askNewNote, importDropped, importNotes, reimportNotes, removeNotes } from './noteActions';
import { folderValue, KIND_LABELS, named, noteFolders, noteSortKeys } from './noteFolders';
import { combineMenu, folderMenu, noteMenu } from './noteMenus';
import { openDoc, recentNotes, useOpenNotes } from './useOpenNotes';

type Mode = 'notes' | 'starred' | 'recent';

const MODES: Record<Mode, string> = { notes: 'Notes', starred: '★ Starred', recent: 'Recent' };

const EMPTY: Record<Exclude<Mode, 'notes'>, string> = {
  starred: 'No starred notes. Click ☆ in a note, or right-click a note › Star.',
  recent: 'Notes you open show here.',
};

/** Everything written lies in one list on the table. */
export function NotesList({ view }: { view: NotesScreenView }) {
  const { style, grip } = useSidePanel('notes-list', 'left', 304, 240, 520);
  const [mode, setMode] = useState<Mode>('notes');
  const [words, setWords] = useState('');
  const seek = notesPlace.use((place) => place.seek);
  useEffect(() => {
    if (seek === null) return;
    notesPlace.set({ seek: null });
    setWords(seek);
  }, [seek]);
  const isSearching = words.trim() !== '';
  const add = useMenu('New', () => [
    { label: 'New note…', onClick: () => askNewNote() },
    { label: 'New folder…', onClick: () => askNewFolder(noteFolders) },
    'separator',
    { label: 'Import notes…', onClick: () => void importNotes() },
    {
      label: 'Cards from notes…',
      hint: 'An AI reads them, you decide',
      onClick: () => void openNotesImport(),
    },
    { label: IMPORT_SHEET, hint: SHEET_HINT, onClick: () => void importCharSheet() },
  ]);
  const more = useMenu('More', () => [
    {
      label: webLabel('Open notes folder'),
      onClick: () => void query('campaign:openFolder', { sub: 'notes' }),
    },
  ]);
  return (
    <SideMenu label="Notes list" className="notes-list" style={style} grip={grip}>
      <div className="notes-list-head">
        <FindNotes query={words} onChange={setWords} />
        <Button {...add.button}>+ New ▾</Button>
        {add.menu}
      </div>
      {!isSearching && (
        <div className="notes-list-modes">
          {(Object.keys(MODES) as Mode[]).map((one) => (
            <Button key={one} look="bar" pressed={mode === one} onClick={() => setMode(one)}>
              {MODES[one]}
            </Button>
          ))}
        </div>
      )}
      <ChangedInWord />
      <DropFiles>
        {isSearching ? (
          <NoteHits query={words} />
        ) : (
          <>
            {mode === 'notes' && <LogRows />}
            <NotesTree view={view} mode={mode} />
          </>
        )}
      </DropFiles>
      <footer>
        <Button look="bar" onClick={() => void importNotes()}>
          Import notes…
        </Button>
        <Button
          look="bar"
          title="Select files: each replaces the note with the same file name"
          onClick={() => void reimportNotes()}
        >
          Re-import notes…
        </Button>
        <Button
          look="bar"
          aria-label="More"
          title={webLabel('Open the notes folder')}
          {...more.button}
        >
          ⋯
        </Button>
        {more.menu}
      </footer>
    </SideMenu>
  );
}

/** Files from anywhere on the computer can be dropped on the list. */
function DropFiles({ children }: { children: ReactNode }) {
  const fileDrop = useFileDrop((files) => void importDropped(files, ''));
  return (
    <div className="notes-list-all" {...fileDrop}>
      {children}
    </div>
  );
}

/** All notes in their folders, or those that are starred or were open last. */
function NotesTree({ view, mode }: { view: NotesScreenView; mode: Mode }) {
  const { shown } = useOpenNotes();
  const outline = useAnswer('notes:outline');
  const [opened, setOpened] = useState<ReadonlySet<string>>(new Set());
  const docs = useMemo(() => view.docs.map(named), [view.docs]);
  const folders = useMemo(() => folderValue(view), [view]);
  const some =
    mode !== 'notes' &&
    (mode === 'starred' ? view.starred : recentNotes()).flatMap((id) => findById(docs, id) ?? []);
  if (some && some.length === 0) return <p className="hint">{EMPTY[mode as keyof typeof EMPTY]}</p>;
  if (docs.length === 0 && folders.folders.length === 0) {
    return (
      <Button look="link" onClick={() => askNewNote()}>
        + New note (or Import notes below)
      </Button>
    );
  }
  const toggle = (id: string) => {
    const next = new Set(opened);
    if (!next.delete(id)) next.add(id);
    setOpened(next);
  };
  return (
    <FolderTree
      kind={noteFolders}
      noun="note"
      heading={some ? undefined : 'Folders and files'}
      groups={some ? [['', some]] : undefined}
      foldersFirst
      folders={folders}
      items={docs}
      currentId={shown?.id}
      sortKeys={noteSortKeys}
      onOpen={({ id }) => openDoc(id)}
      onOpenBeside={({ id }) => openDoc(id, { isNewTab: true })}
      newItem={askNewNote}
      removeMany={(ids) => void removeNotes(ids)}
      itemMenu={(doc) => noteMenu(doc, view, folders)}
      manyMenu={(ids) => combineMenu(docs, ids)}
      folderMenu={(folder) => folderMenu(folder, view)}
      folderMark={(path, isOpen) => (
        <NoteMark cardId={view.folderLinks[path]} folder={isOpen ? 'open' : 'closed'} />
      )}
      render={(doc) => (
        <NoteRow
          doc={doc}
          isStarred={view.starred.includes(doc.id)}
          unread={outline && findById(outline.unread, doc.id)}
        />
      )}
      beside={({ id, title }) =>
        outline?.headings[id]?.length ? (
          <HeadingsToggle title={title} isOpen={opened.has(id)} onClick={() => toggle(id)} />
        ) : null
      }
      detail={({ id }) =>
        opened.has(id) && (
          <NoteHeadings note={{ kind: 'doc', id }} headings={outline?.headings[id] ?? []} />
        )
      }
    />
  );
}

interface NoteRowProps {
  doc: NoteDocView;
  isStarred: boolean;
  unread?: UnreadNote;
}

function NoteRow({ doc, isStarred, unread }: NoteRowProps) {
  return (
    <>
      <NoteMark cardId={doc.meta.card} />
      <b>{doc.title}</b>
      {isStarred && <em title="Starred">★</em>}
      {doc.kind !== 'word' && <small>{KIND_LABELS[doc.kind]}</small>}
      {unread && <small title={unread.why}>can’t be read</small>}
    </>
  );
}
