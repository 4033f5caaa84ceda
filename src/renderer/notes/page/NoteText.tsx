import { type Block, listDepth, type Run, runsText } from '@shared/notes/blocks';
import { type NotePart, noteParts, noteSheets } from '@shared/notes/noteParts';
import { memo, useContext, useDeferredValue, useEffect, useMemo, useRef } from 'react';
import type { Jump } from '../library/useOpenNotes';
import { LinkedRuns, Runs } from './LinkedRuns';
import { NotePicture, pictureBeside, pictureInText } from './NotePicture';
import { NoteStatBlock } from './NoteStatBlock';
import { NotePageContext } from './noteWords';

interface NoteTextProps {
  blocks: readonly Block[];
  /** The cards whose pictures stand beside a block, by its place. */
  pictures: ReadonlyMap<number, string>;
  /** The cards whose pictures stand on the left. */
  left: readonly string[] | undefined;
  /** The heading to show. */
  jump: Jump | null;
  /** The block to begin at, after writing. */
  startAt: number;
}

/** The text of a note, to read. What one sees first is drawn first, however long it is. */
export const NoteText = memo(function NoteText({
  blocks,
  pictures,
  left,
  jump,
  startAt,
}: NoteTextProps) {
  const text = useRef<HTMLDivElement>(null);
  const shown = useRef<Jump>(null);
  const hasBegun = useRef(false);
  // Together: sheets of a longer text find nothing in a shorter one.
  const whole = useMemo(
    () => ({ blocks, sheets: noteSheets(noteParts(blocks, pictures), blocks) }),
    [blocks, pictures],
  );
  const drawn = useDeferredValue(whole, { blocks, sheets: whole.sheets.slice(0, 1) });
  const isWhole = drawn === whole;
  useEffect(() => {
    // Once: a later change of the text leaves the reader where they are.
    if (!isWhole || !jump || jump === shown.current) return;
    shown.current = jump;
    text.current!.querySelectorAll('[data-heading]')[jump.heading]?.scrollIntoView();
  }, [isWhole, jump]);
  useEffect(() => {
    if (!isWhole || hasBegun.current) return;
    hasBegun.current = true;
    if (startAt > 0) text.current!.querySelector(`[data-at="${startAt}"]`)?.scrollIntoView();
  }, [isWhole, startAt]);
  return (
    <div ref={text}>
      {drawn.sheets.map((parts) => (
        <NoteSheet key={parts[0]?.from ?? 0} parts={parts} blocks={drawn.blocks} left={left} />
      ))}
    </div>
  );
});

interface NoteSheetProps {
  parts: readonly NotePart[];
  blocks: readonly Block[];
  left: readonly string[] | undefined;
}

const NoteSheet = memo(function NoteSheet({ parts, ...rest }: NoteSheetProps) {
  return (
    <div className="note-text note-sheet">
      {parts.map((part) => (
        <NotePiece key={part.from} part={part} {...rest} />
      ))}
    </div>
  );
});

interface NotePieceProps {
  part: NotePart;
  blocks: readonly Block[];
  left: readonly string[] | undefined;
}

function NotePiece({ part: { from, to, picture, start }, blocks, left }: NotePieceProps) {
  const { noteId } = useContext(NotePageContext)!;
  const side = picture && left?.includes(picture) ? 'left' : 'right';
  return (
    <>
      {picture && <NotePicture card={picture} side={side} tools={pictureBeside(noteId, picture)} />}
      <NoteBlocks at={from} blocks={blocks.slice(from, to)} start={start} />
    </>
  );
}

type TextBlock = Block & { runs: Run[] };

const OPENING_LETTERS = 140;

/** A note that begins with some lines of text begins with a large letter. */
const isOpening = (at: number, runs: readonly Run[]): boolean =>
  at === 0 && runsText(runs).length >= OPENING_LETTERS;

interface NoteBlocksProps {
  /** The place of the first in the note. */
  at: number;
  blocks: readonly Block[];
  /** The number of the first item. */
  start: number | undefined;
}

function NoteBlocks({ at: first, blocks, start }: NoteBlocksProps) {
  const { noteId } = useContext(NotePageContext)!;
  const block = blocks[0]!; // only a list has more
  switch (block.kind) {
    case 'bullet':
    case 'number': {
      const items = (blocks as TextBlock[]).map(({ runs }, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a text is shown as a whole
        <li key={at} data-at={first + at} data-depth={listDepth(runs) || undefined}>
          <LinkedRuns runs={runs} />
        </li>
      ));
      return block.kind === 'bullet' ? <ul>{items}</ul> : <ol start={start}>{items}</ol>;
    }
    case 'h1':
    case 'h2':
    case 'h3': {
      // The note's own title is the first.
      const Heading = ({ h1: 'h2', h2: 'h3', h3: 'h4' } as const)[block.kind];
      return (
        <Heading data-at={first} data-heading={runsText(block.runs).trim() !== '' || undefined}>
          <Runs runs={block.runs} />
        </Heading>
      );
    }
    case 'read':
    case 'side':
      return (
        <div data-at={first} className={block.kind === 'read' ? 'note-aloud' : 'note-side'}>
          {block.kind === 'read' && <span>Read aloud</span>}
          <LinkedRuns runs={block.runs} />
        </div>
      );
    case 'table':
      return <NoteTable at={first} rows={block.rows} />;
    case 'pic':
      return <NotePicture {...block} tools={pictureInText(noteId, { at: first, block })} />;
    case 'stat':
      return <NoteStatBlock at={first} block={block} />;
    default:
      return (
        <p data-at={first} data-opening={isOpening(first, block.runs) || undefined}>
          <LinkedRuns runs={block.runs} />
        </p>
      );
  }
}

function NoteTable({ at: place, rows }: { at: number; rows: Run[][][] }) {
  const firstCells = rows.map((_, at) => rows.slice(0, at).flat().length);
  return (
    <div className="note-table" data-at={place}>
      <table>
        <tbody>
          {rows.map((row, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a text is shown as a whole
            <tr key={at}>
              {row.map((cell, place) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: as above
                <td key={place} data-cell={firstCells[at]! + place}>
                  <LinkedRuns runs={cell} />
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}
