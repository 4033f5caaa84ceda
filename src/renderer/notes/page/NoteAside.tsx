import { Button, Tabs, useSidePanel } from '@renderer/kit';
import { TermTip } from '@renderer/reference/TermTip';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { prepPlace } from '@renderer/store/prepPlace';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { TYPE_CHOICES } from '@shared/cards/typeLooks';
import { type Block, blockRuns } from '@shared/notes/blocks';
import type { NoteDocView, NotesScreenView } from '@shared/notes/noteDocs';
import { paragraphLinks } from '@shared/notes/paragraphLinks';
import { useDeferredValue, useMemo, useState } from 'react';
import { NoteContents } from '../contents/NoteContents';
import { UnreadNotes } from '../library/UnreadNotes';
import { openDoc } from '../library/useOpenNotes';
import { MentionsList } from './MentionsList';
import { findMentions } from './mentions';
import { NotePeek } from './NotePeek';
import type { NoteWords } from './noteWords';

interface NoteAsideProps {
  doc: NoteDocView;
  view: NotesScreenView;
  blocks: readonly Block[];
  words: NoteWords;
  /** The card or rule that is shown beside the page, as links name it. */
  peeked: string | null;
  onPeek: (target: string | null) => void;
  /** In a small window it lies over the page while that is wanted. */
  isOpen: boolean;
  isWriting: boolean;
}

type Part = 'contents' | 'links' | 'mentions' | 'from';

/** Beside a note: what is in it, what it leads to, what leads to it, and the card one looks at. */
export function NoteAside({
  doc,
  view,
  blocks,
  words,
  peeked,
  onPeek,
  isOpen,
  isWriting,
}: NoteAsideProps) {
  const [part, setPart] = useState<Part>('contents');
  const panel = useSidePanel('note-side', 'right', 372, 260, 520);
  const settled = useDeferredValue(blocks, NO_BLOCKS);
  const links = useLinkCounts(settled, words);
  const mentions = useMemo(
    () => findMentions(doc, view.docs, settled, words.matcher),
    [doc, view.docs, settled, words],
  );
  const mentioned = mentions.names.length + mentions.notes.length;
  return (
    <aside
      className="side note-panel"
      style={panel.style}
      aria-label="About this note"
      data-open={isOpen || peeked !== null || undefined}
    >
      {panel.grip}
      <Tabs
        label="About this note"
        value={part}
        onChange={setPart}
        choices={[
          { value: 'contents', label: 'Contents' },
          { value: 'links', label: <>Links {links.size > 0 && <small>{links.size}</small>}</> },
          { value: 'mentions', label: <>Mentions {mentioned > 0 && <small>{mentioned}</small>}</> },
          { value: 'from', label: 'Linked from' },
        ]}
      />
      <div className="note-panel-body">
        {part === 'contents' && <NoteContents doc={doc} blocks={blocks} isWriting={isWriting} />}
        {part === 'links' && <Links links={links} view={view} words={words} onPeek={onPeek} />}
        {part === 'mentions' && <MentionsList doc={doc} blocks={blocks} mentions={mentions} />}
        {part === 'from' && <LinkedFrom id={doc.id} />}
      </div>
      {peeked && (
        <NotePeek key={peeked} target={peeked} words={words} onClose={() => onPeek(null)} />
      )}
    </aside>
  );
}

const NO_BLOCKS: readonly Block[] = [];

/** In how many paragraphs and stat blocks each target is, in the order of the text. */
function useLinkCounts(blocks: readonly Block[], { matcher }: NoteWords) {
  return useMemo(() => {
    const counts = new Map<string, number>();
    const count = (target: string) => counts.set(target, (counts.get(target) ?? 0) + 1);
    for (const block of blocks) {
      if (block.kind === 'stat') count(block.card);
      for (const runs of blockRuns(block)) {
        for (const { target } of paragraphLinks(runs, matcher)) count(target);
      }
    }
    return counts;
  }, [blocks, matcher]);
}

interface LinksProps {
  links: ReadonlyMap<string, number>;
  view: NotesScreenView;
  words: NoteWords;
  onPeek: (target: string) => void;
}

function Links({ links, view, words, onPeek }: LinksProps) {
  const targets = [...links.keys()];
  const cards = targets.flatMap((id) => words.cards.get(id) ?? []);
  const notes = targets.filter((target) => target.startsWith('note:'));
  const terms = targets.flatMap((target) => words.terms.get(target.replace(/^term:/, '')) ?? []);
  if (targets.length === 0) {
    return (
      <p className="hint">
        Nothing linked yet. Card names, spells and conditions link by themselves.
      </p>
    );
  }
  return (
    <>
      {TYPE_CHOICES.map(({ value, label }) => {
        const ofType = cards
          .filter(({ type }) => type === value)
          .sort((a, b) => a.name.localeCompare(b.name));
        if (ofType.length === 0) return null;
        return (
          <section key={value}>
            <h3 className="section">{label}</h3>
            {ofType.map(({ id, name }) => (
              <p key={id}>
                <Button look="link" onClick={() => onPeek(id)}>
                  {name}
                </Button>{' '}
                <small>{links.get(id)}×</small>
              </p>
            ))}
          </section>
        );
      })}
      {notes.length > 0 && <h3 className="section">Notes</h3>}
      {notes.map((target) => {
        const id = target.slice('note:'.length);
        return (
          <p key={id}>
            <Button look="link" onClick={() => openDoc(id)}>
              {view.docs.find((doc) => doc.id === id)?.title ?? 'A note'}
            </Button>
          </p>
        );
      })}
      {terms.length > 0 && <h3 className="section">Rules</h3>}
      {terms.map((term) => (
        <p key={term.text}>
          <TermTip
            word={term.title}
            term={term}
            onOpen={phoneLayout ? undefined : () => onPeek(`term:${term.text}`)}
          />{' '}
          <small>{term.about}</small>
        </p>
      ))}
    </>
  );
}

function LinkedFrom({ id }: { id: string }) {
  const { answer, failure } = useAnswerOrFailure('notes:linkedFrom', { id });
  if (failure) return <p className="error">{failure}</p>;
  if (!answer) return <p className="hint">Looking…</p>;
  return (
    <>
      {answer.preps.length + answer.notes.length === 0 && (
        <p className="hint">
          Nothing links here yet. Other notes link here with [[ in ✎ Edit, or Mentions › Link to the
          note.
        </p>
      )}
      {answer.preps.map(({ number, title }) => (
        <p key={number}>
          <Button look="link" onClick={() => void prepPlace.goTo({ number })}>
            Prep of session {number}
            {title && ` · ${title}`}
          </Button>
        </p>
      ))}
      {answer.notes.map((note) => (
        <p key={note.id}>
          <Button look="link" onClick={() => openDoc(note.id)}>
            {note.title}
          </Button>
        </p>
      ))}
      <UnreadNotes notes={answer.unread} />
    </>
  );
}
