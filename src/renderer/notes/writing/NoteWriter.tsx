import { storeBeforeLeaving } from '@renderer/store/unsavedTexts';
import type { Block } from '@shared/notes/blocks';
import { type KeyboardEvent, type RefObject, useLayoutEffect, useRef } from 'react';
import { blocksToHtml, pastedHtml } from '../editor/blocksToHtml';
import { EditablePage } from '../editor/EditablePage';
import { htmlToBlocks } from '../editor/htmlToBlocks';
import { startWritingAt } from '../page/placeInView';
import { cardsOfText } from './cardsOfText';
import { askLink } from './inserts';
import { leaveEmptyBox, selectedLines } from './lines';
import { NoteDraft } from './NoteDraft';
import { writingId } from './writingId';

interface NoteWriterProps {
  noteId: string;
  title: string;
  /** What the page begins with. */
  blocks: readonly Block[];
  since: string;
  /** The block that was in view. */
  startAt: number;
  /** What was written before and put aside: it isn't stored yet. */
  isPutAside: boolean;
  draft: RefObject<NoteDraft | null>;
  onSave: () => void;
}

/** The page of a note while it is written on. However one leaves it, its words are stored. */
export function NoteWriter({
  noteId,
  title,
  blocks,
  since,
  startAt,
  isPutAside,
  draft,
  onSave,
}: NoteWriterProps) {
  const page = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: filled once; from then on it is the writer's
  useLayoutEffect(() => {
    const element = page.current!;
    const mine = new NoteDraft(noteId, element, since);
    draft.current = mine;
    document.execCommand('defaultParagraphSeparator', false, 'p');
    element.innerHTML = pageHtml(blocks);
    if (isPutAside) mine.changed();
    element.focus({ preventScroll: true });
    startWritingAt(element, startAt);
    const end = storeBeforeLeaving(() => void mine.store());
    return () => {
      end();
      void mine.storeAtLast();
    };
  }, []);

  const onKeyDown = (event: KeyboardEvent) => {
    if (/^(Enter|s)$/i.test(event.key) && (event.ctrlKey || event.metaKey)) {
      event.preventDefault();
      onSave();
    }
  };
  const onInput = ({ nativeEvent }: { nativeEvent: Event }) => {
    draft.current!.changed();
    const { inputType, data } = nativeEvent as InputEvent;
    if (inputType === 'insertParagraph') leaveEmptyBox(selectedLines(page.current!)[0]);
    if (data && /^[\s.,;:!?)’”]$/.test(data)) closeUpToLink();
    if (data === '[' && isAfterBrackets()) askLink(page.current!, true);
  };
  return (
    <EditablePage
      id={writingId(noteId)}
      page={page}
      className="note-text note-writing"
      label={`Text of ${title}`}
      placeholder="Write here…"
      clean={(content) => pastedHtml(htmlToBlocks(content))}
      onInput={onInput}
      onKeyDown={onKeyDown}
    />
  );
}

/** Before and behind what can't be typed in there has to be a line for the caret. */
function pageHtml(blocks: readonly Block[]): string {
  const line = (next: Block | undefined) => (next && !('runs' in next) ? '<p><br></p>' : '');
  return line(blocks[0]) + blocksToHtml(blocks, cardsOfText) + line(blocks.at(-1));
}

/** Behind a link stands a blank to write on behind; a typed one, or a full stop, takes its place. */
function closeUpToLink(): void {
  const { anchorNode: words, anchorOffset: at } = getSelection()!;
  if (!(words instanceof Text) || at !== 2 || !/^\s/.test(words.data)) return;
  const before = words.previousSibling;
  if (before instanceof HTMLElement && before.matches('.nb-own')) words.deleteData(0, 1);
}

function isAfterBrackets(): boolean {
  const { anchorNode, anchorOffset } = getSelection()!;
  return !!anchorNode?.textContent?.slice(0, anchorOffset).endsWith('[[');
}
