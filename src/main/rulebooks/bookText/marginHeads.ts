import { isBeside, type Line } from '@main/notes/files/pdf/lines';
import { guttersOf } from '@main/notes/files/pdf/readingOrder';
import { SIZES } from './readCreature';

/** Lines of one heading stand less than so many times its size apart. */
const NEXT_LINE = 1.4;
/** The text begins at most so many letters beside it. */
const NEAR = 4;

const isHeading = ({ text }: Line): boolean => text.startsWith('#');

/**
 * Some books have the names of their entries in the margin, beside the first line, and draw them last. They are put
 * above that line, where others have them.
 */
export function withMarginHeads(lines: readonly Line[]): Line[] {
  const texts = lines.filter((line) => !isHeading(line));
  const above = new Map<Line, Line[]>();
  const moved = new Set<Line>();
  for (const [at, head] of lines.entries()) {
    if (moved.has(head) || !isHeading(head) || !isInMargin(head, texts)) continue;
    const beside = lineBeside(head, texts);
    if (!beside) continue;
    let { text } = head;
    let last = head;
    moved.add(head);
    for (const next of lines.slice(at + 1)) {
      const step = next.y - last.y;
      const isSame = next.face === head.face && step > 0 && step < NEXT_LINE * head.size;
      if (!isSame || !isInMargin(next, texts) || lineBeside(next, texts) === beside) break;
      text += next.text.replace(/^#+/, '');
      moved.add(next);
      last = next;
    }
    const right = beside.left + head.right - head.left;
    const y = beside.y - 1.7 * head.size;
    above.set(beside, [
      ...(above.get(beside) ?? []),
      { ...head, text, left: beside.left, right, y },
    ]);
  }
  if (above.size === 0) return [...lines];
  return lines.flatMap((line) => {
    if (moved.has(line)) return [];
    return [...(above.get(line) ?? []), line];
  });
}

/** "CR 14", in whichever letters */
const RATING =
  /^(?:#+ |\[f\d+\] )\**(?:CR|Challenge(?: Rating)?) (?:\d{1,2}|1\/[248]|[½¼⅛])(?: \([^)]*\))?\**$/;

/** "Large giant, chaotic evil", in whichever letters */
const TYPE = new RegExp(`^(?:#+ |\\[f\\d+\\] )\\**${SIZES}\\s`);

/** It stands at most so many letters beside the name, and so many lines below it. */
const FARTHEST = 30;
const LOWEST = 2.6;

/**
 * A rating at the right end of a name's line stands so far from it that it looks like a column of its own, and could
 * get anywhere. It is put behind the name.
 */
export function withRatedNames(lines: readonly Line[]): Line[] {
  const ratings = new Map<Line, Line>();
  const isInText = (rating: Line) =>
    lines.some(
      (line) =>
        line !== rating &&
        Math.abs(line.left - rating.left) < 2 &&
        Math.abs(line.y - rating.y) < 2 * rating.size,
    );
  const isName = (line: Line) =>
    isHeading(line) ||
    lines.some(
      ({ text, left, y }) =>
        TYPE.test(text) && y > line.y && y < line.y + 2.2 * line.size && left < line.right,
    );
  for (const rating of lines.filter((line) => RATING.test(line.text) && !isInText(line))) {
    // Where the name fills its line, it stands a little lower.
    const name = lines
      .filter(
        (line) =>
          line !== rating &&
          isName(line) &&
          line.left + 2 * line.size < rating.left &&
          rating.left - line.right < FARTHEST * line.size &&
          rating.y > line.y - line.size &&
          rating.y < line.y + LOWEST * line.size,
      )
      .sort((a, b) => distance(a, rating) - distance(b, rating))[0];
    if (name) ratings.set(lastOfName(name, lines), rating);
  }
  const moved = new Set(ratings.values());
  return lines.flatMap((line) => {
    if (moved.has(line)) return [];
    const rating = ratings.get(line)?.text.replace(/^\S+ |\*/g, '');
    return [rating ? { ...line, text: `${line.text} ${rating}` } : line];
  });
}

const distance = (name: Line, rating: Line): number =>
  rating.left - name.left + 2 * Math.abs(rating.y - name.y);

/** A long name takes two lines or more. */
function lastOfName(name: Line, lines: readonly Line[]): Line {
  const next = lines.find(
    ({ face, left, y }) =>
      face === name.face &&
      left < name.right &&
      left >= name.left - name.size &&
      y > name.y &&
      y - name.y < NEXT_LINE * name.size,
  );
  return next ? lastOfName(next, lines) : name;
}

/**
 * A name in the middle of a scanned page can stand beside the short line below it, as if it were a column of its own.
 * It is made as wide as both.
 */
export function withWideHeads(lines: readonly Line[], pageWidth: number): Line[] {
  if (guttersOf(lines, pageWidth).length > 0) return [...lines];
  return lines.map((head) => {
    const isAlone = lines.every((line) => line === head || !isBeside(line, head));
    if (!isHeading(head) || !isAlone) return head;
    const below = lines.find(
      ({ y, left, right }) =>
        y > head.y + 0.5 * head.size &&
        y < head.y + 2.2 * head.size &&
        left < head.left &&
        right > head.left - NEAR * head.size,
    );
    return below ? { ...head, left: below.left } : head;
  });
}

/** Nothing but headings stands there on the whole page. */
const isInMargin = (head: Line, texts: readonly Line[]): boolean =>
  texts.every(({ left, right }) => left >= head.right || right <= head.left);

/** The first that doesn't stand above it. */
function lineBeside(head: Line, texts: readonly Line[]): Line | undefined {
  const distance = ({ left, right }: Line) => Math.max(left - head.right, head.left - right);
  return texts
    .filter((line) => distance(line) < NEAR * head.size && line.y > head.y - 0.4 * head.size)
    .sort((a, b) => a.y - b.y)[0];
}
