import { type Block, runsText } from '@shared/notes/blocks';
import { cutOut } from '@shared/notes/paragraphLinks';

/**
 * Joins what was written on a page with what another window has stored since that page showed `before`.
 * Where both changed the same place, both texts stay; what was taken out elsewhere doesn't come back.
 */
export function joinTyped(
  before: readonly Block[],
  written: readonly Block[],
  stored: readonly Block[],
): Block[] {
  const mine = changeOf(before, written);
  const theirs = changeOf(before, stored);
  if (theirs.to <= mine.from || mine.to <= theirs.from) {
    const moved = theirs.to <= mine.from ? 0 : written.length - before.length;
    const news = stored.slice(theirs.from, stored.length - theirs.after);
    return written.toSpliced(theirs.from + moved, theirs.to - theirs.from, ...news);
  }
  const from = Math.min(mine.from, theirs.from);
  const after = Math.min(mine.after, theirs.after);
  const known = new Set([...before, ...stored].map(wordsOf));
  const isOnlyLess = theirs.from + theirs.after === stored.length;
  const gone = isOnlyLess ? before.slice(theirs.from, theirs.to) : [];
  const mineOnly = written
    .slice(from, written.length - after)
    .filter((block) => !known.has(wordsOf(block)))
    .map((block) => withoutStart(block, gone));
  return stored.toSpliced(stored.length - after, 0, ...mineOnly);
}

/** What was written on a line that is gone elsewhere stays; the line doesn't come back with it. */
function withoutStart(block: Block, gone: readonly Block[]): Block {
  if (!('runs' in block)) return block;
  const text = runsText(block.runs);
  const starts = gone.map((one) => ('runs' in one ? runsText(one.runs) : ''));
  const start = starts.find((start) => start && text.startsWith(start));
  return start ? { ...block, runs: cutOut(block.runs, start.length, text.length) } : block;
}

/** The stretch of the old blocks that has others in its place, and how many follow it. */
function changeOf(before: readonly Block[], now: readonly Block[]) {
  const [was, is] = [before.map(wordsOf), now.map(wordsOf)];
  const shorter = Math.min(was.length, is.length);
  let from = 0;
  while (from < shorter && was[from] === is[from]) from++;
  let after = 0;
  while (after < shorter - from && was.at(-1 - after) === is.at(-1 - after)) after++;
  return { from, to: was.length - after, after };
}

const wordsOf = (block: Block): string =>
  'runs' in block ? `${block.kind} ${runsText(block.runs)}` : JSON.stringify(block);
