import { Button, ContextMenu, JobProgress, type MenuItem, useMenu } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { useBoard } from '@renderer/store/useBoard';
import type { Block } from '@shared/notes/blocks';
import type { NoteDocView, NotesScreenView } from '@shared/notes/noteDocs';
import { changedLines } from '@shared/notes/noteLines';
import { paragraphPictures } from '@shared/notes/notePictures';
import { type MouseEvent, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { askAboutCards } from '../contents/changeSections';
import { offerCardChanges } from '../import/update/offerCardChanges';
import { useNeighbours } from '../library/noteFolders';
import { starNote } from '../library/noteMenus';
import { isBlankDoc, type Jump, openDoc, typedForDoc } from '../library/useOpenNotes';
import type { NoteDraft } from '../writing/NoteDraft';
import { NoteWriter } from '../writing/NoteWriter';
import { dropDraft, useUnsavedDraft } from '../writing/unsavedDraft';
import { WritingTools } from '../writing/WritingTools';
import { fileMenu } from './fileMenu';
import { NoteAside } from './NoteAside';
import { NoteBanner, type OfTextProps, useBannerCard } from './NoteBanner';
import { NoteText } from './NoteText';
import { NotePageContext, type NoteWords, useNoteWords } from './noteWords';
import { blockRead, blockWritten } from './placeInView';
import { SaveAs } from './SaveAs';
import { spotOf, textMenu } from './textMenu';
import { useCardTips } from './useCardTips';
import { useNoteContent } from './useNoteContent';

interface NotePageProps {
  doc: NoteDocView;
  view: NotesScreenView;
  jump: Jump | null;
  /** In a window of its own. */
  isAlone?: boolean;
}

/** What the page is written on with: the text that it began with. */
interface Writing {
  blocks: readonly Block[];
  since: string;
  isPutAside: boolean;
}

const openOnPhone = (cardId: string | null): void => {
  if (cardId) usePhoneSheet.getState().open(cardId, 'other', 'half');
};

/** One note: a page of a book that one can write on. */
export function NotePage({ doc, view, jump, isAlone = false }: NotePageProps) {
  const { id, title, updatedAt } = doc;
  const { blocks, url, failure, reading, load } = useNoteContent(doc);
  // What was changed elsewhere is shown first, then the names in this text.
  const words = useDeferredValue(useNoteWords());
  const [peeked, setPeeked] = useState<string | null>(null);
  const peek = phoneLayout ? openOnPhone : setPeeked;
  const about = words.cards.get(doc.meta.card ?? '');
  const tools = useMemo(() => ({ noteId: id, about, words, peek }), [id, about, words, peek]);
  const [menu, setMenu] = useState<{ x: number; y: number; items: MenuItem[] } | null>(null);
  const onContextMenu = (event: MouseEvent) => {
    const spot = blocks && !writing && spotOf(event.target as Element, blocks);
    if (!spot) return;
    event.preventDefault();
    const others = view.docs.filter((other) => other.id !== id);
    setMenu({ x: event.clientX, y: event.clientY, items: textMenu(spot, tools, others) });
  };
  const { pointing, tip } = useCardTips(words);
  // Whoever has just named a note types on at once.
  const [writing, setWriting] = useState<Writing | null>(() =>
    isBlankDoc(id) ? { blocks: [], since: updatedAt, isPutAside: false } : null,
  );
  useEffect(() => {
    const typed = typedForDoc(id);
    if (typed) document.execCommand('insertText', false, typed);
  }, [id]);
  const [isAsideOpen, setAsideOpen] = useState(false);
  const draft = useRef<NoteDraft>(null);
  const book = useRef<HTMLElement>(null);

  const isWriting = writing !== null;
  const wasWriting = useRef(false);
  useEffect(() => {
    // Whoever types on after saving presses nothing on the page.
    if (wasWriting.current && !isWriting) book.current!.focus({ preventScroll: true });
    wasWriting.current = isWriting;
  }, [isWriting]);

  const [unsaved, forgetUnsaved] = useUnsavedDraft(doc);
  const goOnWith = (written: Block[]) => {
    forgetUnsaved();
    setWriting({ blocks: written, since: updatedAt, isPutAside: true });
  };
  const throwAway = () => {
    dropDraft(id);
    forgetUnsaved();
  };
  const [startAt, setStartAt] = useState(0);
  const write = () => {
    if (!blocks) return;
    setStartAt(blockRead(book.current!));
    setWriting({ blocks, since: updatedAt, isPutAside: false });
  };
  const stopWriting = () => {
    setStartAt(blockWritten(book.current!));
    setWriting(null);
  };
  const save = async () => {
    const lines = changedLines(writing?.blocks ?? [], draft.current?.read() ?? []);
    if (!(await draft.current?.store())) return;
    const told = ['Saved.', draft.current?.told].filter(Boolean).join(' ');
    await load();
    stopWriting();
    void askAboutCards(id);
    if (lines.length > 0) void offerCardChanges(id, lines, told);
  };
  const endWriting = async () => {
    if (!writing) return true;
    if (!(await draft.current?.store())) return false;
    await load();
    stopWriting();
    return true;
  };
  const cancel = () => {
    const mine = draft.current!;
    const written = mine.isChanged ? mine.read() : null;
    mine.forget();
    stopWriting();
    if (!written) return;
    const bringBack = () => goOnWith(written);
    useBoard
      .getState()
      .say('What you wrote was put aside', false, { label: 'Bring it back', run: bringBack });
  };
  return (
    <NotePageContext.Provider value={tools}>
      <div className="note-main">
        <NoteBar
          doc={doc}
          isAlone={isAlone}
          isStarred={view.starred.includes(id)}
          endWriting={endWriting}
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
          {writing ? (
            <>
              <Button onClick={cancel} title="Leave without saving the changes">
                Cancel
              </Button>
              <Button
                look="main"
                onClick={() => void save()}
                title="Saves the changes (Ctrl+S or Ctrl+Enter)"
              >
                ✓ Save
              </Button>
            </>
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
        {writing && <WritingTools draft={draft} />}
        <article
          ref={book}
          tabIndex={-1}
          {...pointing}
          className="note-book"
          onContextMenu={onContextMenu}
        >
          {blocks && !writing && <NoteBanner doc={doc} blocks={blocks} words={words} />}
          <header className="note-head">
            <h1>{title}</h1>
            <NoteByline doc={doc} words={words} peek={peek} />
          </header>
          {failure && (
            <p className="error" role="alert">
              {failure}
            </p>
          )}
          {reading && <JobProgress job={reading} />}
          {url && <img className="note-photo" src={assetUrl(url)} alt={title} />}
          {unsaved && !writing && (
            <p className="error">
              Words on this note weren’t stored when Corvane closed.{' '}
              <Button look="link" onClick={() => goOnWith(unsaved)}>
                Bring them back
              </Button>{' '}
              <Button look="link" onClick={throwAway}>
                Throw them away
              </Button>
            </p>
          )}
          {writing ? (
            <NoteWriter
              {...writing}
              startAt={startAt}
              noteId={id}
              title={title}
              draft={draft}
              onSave={save}
            />
          ) : blocks?.length ? (
            <PicturedText doc={doc} blocks={blocks} words={words} jump={jump} startAt={startAt} />
          ) : (
            !url && !failure && !reading && <EmptyPage onWrite={blocks ? write : undefined} />
          )}
          {!writing && <Neighbours doc={doc} view={view} />}
        </article>
        {tip}
        {menu && <ContextMenu {...menu} label="Text" onClose={() => setMenu(null)} />}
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
          onClick={() => void useBoard.getState().query('notes:popNote', { id })}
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
