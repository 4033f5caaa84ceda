import { Button, Empty, IconButton, ScreenFrame, ScreenHeader } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { readPref, writePref } from '@renderer/store/preferences/storage';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWayBack } from '@renderer/store/wayBack';
import { BOOKS_FOLDER, isWithin, type NotesScreenView } from '@shared/notes/noteDocs';
import { PanelLeftClose, PanelLeftOpen } from 'lucide-react';
import { useCallback, useEffect, useMemo, useState } from 'react';
import { LogPage } from '../logs/LogPage';
import { MasterNotes } from '../master/MasterNotes';
import { notesPlace } from '../notesPlace';
import { NotePage } from '../page/NotePage';
import { NotesList } from './NotesList';
import { NoteTabs } from './NoteTabs';
import { askNewNote, importNotes } from './noteActions';
import { useHandedOver, useOpenNotes, usePhoneView } from './useOpenNotes';
import { usePageLight } from './usePageLight';

/** Everything written lies in one list on the table; what is open is the page. */
export function NotesScreen() {
  const all = useAnswer('notes:screen');
  // As long as the notes are the same, so is their list: the open page looks for their titles in its text.
  const docs = useMemo(() => all?.docs.filter(({ folder }) => isNote(folder)), [all?.docs]);
  const view = useMemo(
    () => all && docs && { ...all, docs, folders: all.folders.filter(isNote) },
    [all, docs],
  );
  return (
    <ScreenFrame>
      <ScreenHeader title="Notes" />
      <main className="workspace notes" aria-label="Notes">
        {view && all ? <Notes view={view} all={all} /> : <p className="loading">Loading…</p>}
      </main>
    </ScreenFrame>
  );
}

interface NotesProps {
  /** Without the rule books: they have their own place. A search still opens them here. */
  view: NotesScreenView;
  all: NotesScreenView;
}

function Notes({ view, all }: NotesProps) {
  useHandedOver();
  const { shown, jump } = useOpenNotes();
  const [light, setLight] = usePageLight();
  const [isListed, setListed] = useListShown();
  const doc = all.docs.find(({ id }) => shown?.kind === 'doc' && id === shown.id);
  const phoneView = usePhoneView((s) => phoneLayout && s.view);
  const seek = notesPlace.use((place) => place.seek);
  useEffect(() => {
    if (seek === null) return;
    if (phoneLayout) showList();
    else setListed(true);
  }, [seek, setListed]);
  useWayBack('page', showList, phoneView === 'note');
  if (phoneView === 'list') return <NotesList view={view} />;
  return (
    <>
      {isListed && !phoneView && <NotesList view={view} />}
      <div className="note-col">
        <NoteTabs view={all} light={light} setLight={setLight}>
          {phoneView ? (
            <Button look="bar" onClick={showList}>
              ‹ All notes
            </Button>
          ) : (
            <IconButton
              look="bar"
              className="list-switch"
              icon={isListed ? PanelLeftClose : PanelLeftOpen}
              label={isListed ? 'Hide the notes list' : 'Show the notes list'}
              onClick={() => setListed(!isListed)}
            />
          )}
        </NoteTabs>
        <section
          className={`note-page ${light === 'dark' ? 'on-table' : 'on-paper'}`}
          aria-label={doc?.title ?? 'Notes'}
        >
          {doc ? (
            <NotePage key={doc.id} doc={doc} view={view} jump={jump} />
          ) : shown?.kind === 'master' ? (
            <MasterNotes view={all} />
          ) : shown && shown.kind !== 'doc' ? (
            <LogPage key={shown.id} id={shown.id || null} jump={jump} />
          ) : shown ? (
            <p className="loading">This note was moved to History or no longer exists.</p>
          ) : (
            <NothingOpen hasNotes={view.docs.length > 0} />
          )}
        </section>
      </div>
    </>
  );
}

const showList = () => usePhoneView.setState({ view: 'list' });

const HIDDEN_KEY = 'cv-notes-list-collapsed';

function useListShown() {
  const [isShown, setShown] = useState(() => readPref(HIDDEN_KEY) !== '1');
  const choose = useCallback((next: boolean) => {
    setShown(next);
    writePref(HIDDEN_KEY, next ? '0' : '1');
  }, []);
  return [isShown, choose] as const;
}

function NothingOpen({ hasNotes }: { hasNotes: boolean }) {
  return (
    <Empty
      emblem="rail-notes"
      title={hasNotes ? 'Open a note' : 'Bring in your notes'}
      actions={
        <>
          <Button onClick={() => void importNotes()}>Import notes…</Button>
          <Button onClick={() => askNewNote()}>New note…</Button>
        </>
      }
    >
      {hasNotes
        ? 'Select one in the list, or drop files on it.'
        : 'Word files, PDFs, texts and photographed pages. Word can go on being used.'}
    </Empty>
  );
}

/** The campaign's rule books are files like notes, and have their own place. */
const isNote = (folder: string): boolean => !isWithin(folder, BOOKS_FOLDER);
