import { Button, CheckBox } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { callChannel } from '@renderer/store/callChannel';
import { useAnswer, useAnswerOrFailure } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import type { Block } from '@shared/notes/blocks';
import type { MasterSection } from '@shared/notes/libraryRequests';
import type { NotesScreenView } from '@shared/notes/noteDocs';
import { blocksToText } from '@shared/notes/plainText';
import { memo, useEffect, useRef, useState } from 'react';
import { RichJournal } from '../journal/RichJournal';
import type { SaveJournal } from '../journal/useJournalPage';
import { openNote } from '../library/useOpenNotes';
import type { OpenNote } from '../notesPlace';
import { useNoteContent } from '../page/useNoteContent';
import { NoteWriter } from '../writing/NoteWriter';
import { useWriting } from '../writing/useWriting';
import { WritingButtons } from '../writing/WritingButtons';
import { WritingTools } from '../writing/WritingTools';
import { WrittenText } from './WrittenText';

interface MasterSectionViewProps {
  section: MasterSection;
  view: NotesScreenView;
  isEditing: boolean;
  setEditing: (isEditing: boolean) => void;
}

/** One note among all. Its text is read when it comes near, and let go of when it is far away again. */
export function MasterSectionView({
  section,
  view,
  isEditing,
  setEditing,
}: MasterSectionViewProps) {
  const { id, title, isLinked, recap, picture, isBook } = section;
  const box = useRef<HTMLElement>(null);
  const { isNear, height } = useNear(box);
  const [isOpen, setOpen] = useState(!isBook);
  const note = noteOfSection(id);
  const isRunning = useAnswer('notes:logs')?.sessions.some((session) => session.isRunning);
  // Between sessions means: not now.
  const isFixed = isBook || (note.kind === 'between' && isLinked && isRunning);
  const isShown = (isNear || isEditing) && isOpen;
  return (
    <section
      ref={box}
      data-section={id}
      aria-label={title}
      style={{ minHeight: isShown ? undefined : height }}
    >
      <header>
        <h2>{title}</h2>
        <span
          title={
            isLinked
              ? 'Edits here change the note, and the note shows here'
              : 'The master keeps its own copy; the note is not changed'
          }
        >
          <CheckBox
            checked={isLinked}
            onChange={(linked) => {
              setEditing(false);
              void act('notes:masterLink', { section: id, linked });
            }}
          >
            Linked to the note
          </CheckBox>
        </span>
        {!picture && !isFixed && !isEditing && isOpen && (
          <Button look="bar" aria-label={`Edit ${title}`} onClick={() => setEditing(true)}>
            Edit
          </Button>
        )}
        <Button look="bar" aria-label={`Open ${title}`} onClick={() => openNote(note)}>
          Open the note
        </Button>
      </header>
      {recap && (
        <>
          <h3>What happened</h3>
          <p className="master-recap">{recap}</p>
        </>
      )}
      {picture && <img src={assetUrl(picture)} alt={title} loading="lazy" />}
      {!isOpen && (
        <Button look="link" onClick={() => setOpen(true)}>
          Read this book here
        </Button>
      )}
      {isShown && !picture && (
        <SectionText
          section={section}
          note={note}
          updatedAt={view.docs.find((doc) => doc.id === note.id)?.updatedAt ?? ''}
          isEditing={isEditing}
          onDone={() => setEditing(false)}
        />
      )}
    </section>
  );
}

function noteOfSection(id: string): OpenNote {
  const [kind, of = ''] = id.split(':');
  return { kind: kind as OpenNote['kind'], id: of };
}

const FIRST_HEIGHT_PX = 600;

/** Whether it is in view or will be soon, and how high it was when it was last. */
function useNear(box: React.RefObject<HTMLElement | null>) {
  const [near, setNear] = useState({ isNear: false, height: FIRST_HEIGHT_PX });
  useEffect(() => {
    const watcher = new IntersectionObserver(
      ([entry]) => {
        const { isIntersecting, boundingClientRect } = entry!;
        setNear((before) => ({
          isNear: isIntersecting,
          height: before.isNear ? boundingClientRect.height : before.height,
        }));
      },
      { root: box.current!.parentElement, rootMargin: '1500px 0px' },
    );
    watcher.observe(box.current!);
    return () => watcher.disconnect();
  }, [box]);
  return near;
}

interface SectionTextProps {
  section: MasterSection;
  note: OpenNote;
  updatedAt: string;
  isEditing: boolean;
  onDone: () => void;
}

const SectionText = memo(function SectionText(props: SectionTextProps) {
  const { id, recap } = props.section;
  const { answer: blocks, failure } = useAnswerOrFailure('notes:masterText', { section: id });
  if (failure) return <p className="error">{failure}</p>;
  if (!blocks) return <p className="hint">Reading…</p>;
  if (props.isEditing) return <SectionEditor {...props} blocks={blocks} />;
  if (blocks.length === 0) return recap ? null : <p className="hint">Empty.</p>;
  return <WrittenText blocks={blocks} />;
});

function SectionEditor({
  section: { id, title, isLinked },
  note,
  updatedAt,
  blocks,
  onDone,
}: SectionTextProps & { blocks: Block[] }) {
  if (isLinked && note.kind === 'doc') {
    return <NoteEditor id={note.id} title={title} updatedAt={updatedAt} onDone={onDone} />;
  }
  const save: SaveJournal = async (text, blocks, before) => {
    if (isLinked) {
      await callChannel('notes:set', { text, blocks, before, sessionId: note.id || null });
    } else await callChannel('notes:masterSave', { section: id, blocks });
    void useWindow.getState().refresh();
  };
  return (
    <>
      <div className="btn-row">
        <Button look="main" onClick={onDone}>
          Done
        </Button>
        <span className="hint">
          {isLinked ? `Saved as you type, to ${title} too.` : 'Saved as you type, here only.'}
        </span>
      </div>
      <RichJournal text={blocksToText(blocks)} blocks={blocks} label={title} save={save} />
    </>
  );
}

interface NoteEditorProps {
  id: string;
  title: string;
  updatedAt: string;
  onDone: () => void;
}

/** What is written here is the note's own text: its newest, whatever was read here before. */
function NoteEditor(props: NoteEditorProps) {
  const { blocks, savedAt, failure } = useNoteContent(props);
  if (failure) return <p className="error">{failure}</p>;
  if (!blocks) return <p className="hint">Reading…</p>;
  return <NewestNote {...props} blocks={blocks} savedAt={savedAt} />;
}

function NewestNote({
  blocks,
  onDone,
  ...note
}: NoteEditorProps & { blocks: Block[]; savedAt: string }) {
  const did = `Saved to ${note.title} too.`;
  const writing = useWriting(note, { first: blocks, did, onEnd: onDone });
  return (
    <>
      <div className="btn-row">
        <WritingButtons writing={writing} />
      </div>
      <WritingTools draft={writing.draft} />
      {writing.page && <NoteWriter {...writing.page} startAt={0} />}
    </>
  );
}
