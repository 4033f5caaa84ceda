import { Button, JobProgress, useMenu } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import { assetUrl } from '@renderer/store/assetUrl';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { act, query } from '@renderer/store/useWindow';
import type { NoteDocView, NotesScreenView } from '@shared/notes/noteDocs';
import { paragraphPictures } from '@shared/notes/notePictures';
import { useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { useNeighbours } from '../library/noteFolders';
import { starNote } from '../library/noteMenus';
import { forgetBlankDoc, isBlankDoc, type Jump, openDoc } from '../library/useOpenNotes';
import { tellSaved } from '../saveNote';
import { NoteWriter } from '../writing/NoteWriter';
import { UnsavedWords } from '../writing/UnsavedWords';
import { useWriting } from '../writing/useWriting';
import { WritingButtons } from '../writing/WritingButtons';
import { WritingTools } from '../writing/WritingTools';
import { fileMenu } from './fileMenu';
import { NoteAside } from './NoteAside';
import { NoteBanner, type OfTextProps, useBannerCard } from './NoteBanner';
import { NoteText } from './NoteText';
import { NotePageContext, type NoteWords, useNoteWords } from './noteWords';
import { blockRead, blockWritten } from './placeInView';
import { SaveAs } from './SaveAs';
import { useCardTips } from './useCardTips';
import { useNoteContent } from './useNoteContent';
import { useTextMenu } from './useTextMenu';

interface NotePageProps {
  doc: NoteDocView;
  view: NotesScreenView;
  jump: Jump | null;
  /** In a window of its own. */
  isAlone?: boolean;
}

const openOnPhone = (cardId: string | null): void => {
  if (cardId) usePhoneSheet.getState().open(cardId, 'other', 'half');
};

/** One note: a page of a book that one can write on. */
export function NotePage({ doc, view, jump, isAlone = false }: NotePageProps) {
  const { id, title } = doc;
  const { blocks, savedAt, url, failure, reading, load } = useNoteContent(doc);
  // What was changed elsewhere is shown first, then the names in this text.
  const words = useDeferredValue(useNoteWords());
  const [peeked, setPeeked] = useState<string | null>(null);
  const peek = phoneLayout ? openOnPhone : setPeeked;
  const about = words.cards.get(doc.meta.card ?? '');
  const tools = useMemo(() => ({ noteId: id, about, words, peek }), [id, about, words, peek]);
  const { pointing, tip } = useCardTips(words);
  const [isAsideOpen, setAsideOpen] = useState(false);
  const book = useRef<HTMLElement>(null);
  const [startAt, setStartAt] = useState(0);
  const writing = useWriting(
    { id, title, savedAt },
    {
      // Whoever has just named a note types on at once.
      first: isBlankDoc(id) ? [] : undefined,
      did: 'Saved.',
      load,
      onEnd: () => setStartAt(blockWritten(book.current!)),
    },
  );
  const isWriting = writing.page !== undefined;
  const write = () => {
    if (!blocks) return;
    setStartAt(blockRead(book.current!));
    writing.write(blocks);
  };
  const { onContextMenu, menu } = useTextMenu(isWriting ? undefined : blocks, tools, view.docs);
  useEffect(() => void forgetBlankDoc(id), [id]);
  useOnNew(isWriting, (wasWriting) => {
    // Whoever types on after saving presses nothing on the page.
    if (wasWriting) book.current!.focus({ preventScroll: true });
  });
  return (
    <NotePageContext.Provider value={tools}>
      <div className="note-main">
        <NoteBar
          doc={doc}
          isAlone={isAlone}
          isStarred={view.starred.includes(id)}
          endWriting={writing.store}
        >
          {!url && (
            <Button
              look="bar"
              className="aside-switch"
              pressed={isAsideOpen}
              onClick={() => setAsideOpen(!isAsideOpen)}
            >
              Contents
            </Button>
          )}
          {isWriting ? (
            <WritingButtons writing={writing} />
          ) : (
            blocks &&
            !url && (
              <>
                <SaveAs doc={doc} blocks={blocks} words={words} book={book} />
                <Button onClick={write} title="Type into the page; ✓ Save stores it">
                  ✎ Edit
                </Button>
              </>
            )
          )}
        </NoteBar>
        {isWriting && <WritingTools draft={writing.draft} />}
        <article
          ref={book}
          tabIndex={-1}
          {...pointing}
          className="note-book"
          onContextMenu={onContextMenu}
        >
          {blocks && !isWriting && <NoteBanner doc={doc} blocks={blocks} words={words} />}
          <header className="note-head">
            <h1>{title}</h1>
            <NoteByline doc={doc} words={words} peek={peek} />
          </header>
          {failure && (
            <p className="error" role="alert">
              {failure}
              {doc.versions.length > 0 && <VersionBefore noteId={id} />}
            </p>
          )}
          {reading && <JobProgress job={reading} />}
          {url && <img className="note-photo" src={assetUrl(url)} alt={title} />}
          <UnsavedWords noteId={id} isWriting={isWriting} onGoOn={writing.goOnWith} />
          {writing.page ? (
            <NoteWriter {...writing.page} startAt={startAt} />
          ) : blocks?.length ? (
            <PicturedText doc={doc} blocks={blocks} words={words} jump={jump} startAt={startAt} />
          ) : (
            !url && !failure && !reading && <EmptyPage onWrite={blocks ? write : undefined} />
          )}
          {!isWriting && <Neighbours doc={doc} view={view} />}
        </article>
        {tip}
        {menu}
      </div>
      {blocks && !url && (
        <NoteAside
          doc={doc}
          view={view}
          blocks={blocks}
          words={words}
          peeked={peeked}
          onPeek={peek}
          isOpen={isAsideOpen}
          isWriting={isWriting}
        />
      )}
    </NotePageContext.Provider>
  );
}

/** The way on where the newest file can’t be read; older ones are in the File menu. */
function VersionBefore({ noteId }: { noteId: string }) {
  const bringBack = async () => {
    const notFollowing = await act('notedoc:restore', { id: noteId });
    if (notFollowing) tellSaved(notFollowing);
  };
  return (
    <>
      {'. '}
      <Button look="link" onClick={() => void bringBack()}>
        Bring back the version before
      </Button>
    </>
  );
}

/** The notes before and after it in its folder, at the foot of the page. */
function Neighbours({ doc, view }: { doc: NoteDocView; view: NotesScreenView }) {
  const { before, after } = useNeighbours(doc, view);
  if (!before && !after) return null;
  return (
    <footer className="note-neighbours">
      {before && (
        <Button look="link" title={`Open ${before.title}`} onClick={() => openDoc(before.id)}>
          ‹ {before.title}
        </Button>
      )}
      {after && (
        <Button look="link" title={`Open ${after.title}`} onClick={() => openDoc(after.id)}>
          {after.title} ›
        </Button>
      )}
    </footer>
  );
}

function EmptyPage({ onWrite }: { onWrite: (() => void) | undefined }) {
  return (
    <div className="note-text">
      {onWrite ? (
        <p className="hint">
          Empty.{' '}
          <Button look="link" onClick={onWrite}>
            Write on it
          </Button>
        </p>
      ) : (
        <p className="hint">Loading…</p>
      )}
    </div>
  );
}

interface NoteBarProps {
  doc: NoteDocView;
  isAlone: boolean;
  isStarred: boolean;
  endWriting: () => Promise<boolean>;
  children: React.ReactNode;
}

function NoteBar({ doc, isAlone, isStarred, endWriting, children }: NoteBarProps) {
  const { id, title, folder } = doc;
  const file = useMenu('File', () => fileMenu(doc, endWriting));
  const where = [...folder.split('/').filter(Boolean), ''].join(' › ');
  return (
    <header className="note-bar">
      <p>
        {where}
        <b>{title}</b>
      </p>
      <Button
        look="bar"
        aria-label={isStarred ? 'Unstar' : 'Star'}
        title={isStarred ? 'Starred; click to take the star away' : 'Star this note'}
        onClick={() => starNote(id, !isStarred)}
      >
        {isStarred ? '★' : '☆'}
      </Button>
      {!isAlone && (
        <Button
          look="bar"
          aria-label="Open this note in its own window"
          title="Open this note in its own window"
          onClick={() => void query('notes:popNote', { id })}
        >
          ⧉
        </Button>
      )}
      <Button look="bar" {...file.button}>
        File ▾
      </Button>
      {file.menu}
      {children}
    </header>
  );
}

interface NoteBylineProps {
  doc: NoteDocView;
  words: NoteWords;
  peek: (cardId: string) => void;
}

function NoteByline({ doc: { meta, originalName }, words, peek }: NoteBylineProps) {
  const card = words.cards.get(meta.card ?? '');
  return (
    <p className="hint">
      {card && (
        <>
          About{' '}
          <Button look="link" onClick={() => peek(card.id)}>
            {card.name}
          </Button>{' '}
          ·{' '}
        </>
      )}
      from {originalName}
    </p>
  );
}

interface PicturedTextProps extends OfTextProps {
  jump: Jump | null;
  startAt: number;
}

function PicturedText({ jump, startAt, ...props }: PicturedTextProps) {
  const { doc, blocks, words } = props;
  const { hide, left } = doc.meta;
  const bannerCard = useBannerCard(props);
  const pictures = useMemo(
    () =>
      paragraphPictures(
        blocks,
        words.matcher,
        [...words.cards.values()],
        [...(hide ?? []), ...(bannerCard ? [bannerCard] : [])],
      ),
    [blocks, words, hide, bannerCard],
  );
  return <NoteText blocks={blocks} pictures={pictures} left={left} jump={jump} startAt={startAt} />;
}
