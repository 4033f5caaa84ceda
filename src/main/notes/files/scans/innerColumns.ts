import type { Line } from '../pdf/lines';
import { guttersOf } from '../pdf/readingOrder';
import { middle, type ScannedLine } from './hocr';

/*
 * A wide stat block may have two columns of its own, within one of the page's. Nothing but their place tells that the
 * lines beside each other don't belong together.
 */

/** Two columns side by side, from `top` to `bottom`. */
interface InnerColumns {
  left: number;
  right: number;
  /** Where the second one begins. */
  at: number;
  top: number;
  bottom: number;
}

type Placed = Pick<ScannedLine, 'text' | 'left' | 'right' | 'y' | 'size'>;

/** Lines of one column begin so close to each other, in points. */
const ALIGNED = 3;
const FEWEST_LINES = 4;
/** The second column begins in this part of the width. */
const [FIRST, LAST] = [0.35, 0.65];
/** A line of text fills so much of its column, and a cell of a table less. */
const FULL = 0.6;
const FEWEST_FULL = 2;
/** Lines of one text stand less than so many times their size apart. */
const GAP = 1.8;

const SPEED = /^\W*[Ss]peed\W+\d/;

/** The middles of the gaps between a page's columns, and what has columns within one of these. */
export function columnsOf(lines: readonly Placed[], width: number) {
  const all = guttersOf(lines as readonly Line[], width);
  const isCrossed = (x: number) =>
    lines.filter(({ left, right }) => left < x - ALIGNED && right > x + ALIGNED).length > 1;
  const whole = all.filter((x) => !isCrossed(x));
  const inner = whole.length > 0 ? innerColumns(lines, width, whole) : [];
  const isInner = (x: number) => inner.some((one) => x > one.left && x < one.right);
  return inner.length > 0
    ? { gutters: all.filter((x) => !isInner(x)), inner }
    : { gutters: all, inner: innerColumns(lines, width, all) };
}

const innerColumns = (lines: readonly Placed[], width: number, gutters: readonly number[]) =>
  [...gutters, width].flatMap((end, at) => {
    const begin = gutters[at - 1] ?? 0;
    return columnsWithin(lines.filter(({ left, right }) => left >= begin && right <= end));
  });

function columnsWithin(lines: readonly Placed[]): InnerColumns[] {
  const left = Math.min(...lines.map((line) => line.left));
  const right = Math.max(...lines.map((line) => line.right));
  const placeIn = ({ left: x }: Placed) => (x - left) / (right - left);
  const begins = lines.filter((line) => placeIn(line) > FIRST && placeIn(line) < LAST);
  const found: InnerColumns[] = [];
  for (const { left: at } of begins.sort((a, b) => a.left - b.left)) {
    const isAcross = (line: Placed) => line.left < at - ALIGNED && line.right > at;
    const across = lines.filter(isAcross).map(({ y }) => y);
    const ends = [-1, ...across.sort((a, b) => a - b), Number.POSITIVE_INFINITY];
    for (const [place, bottom] of ends.entries()) {
      const top = ends[place - 1];
      if (top === undefined || found.some((one) => one.top < bottom && one.bottom > top)) continue;
      const own = lines.filter(({ y }) => y > top && y < bottom);
      const [first, second] = [
        own.filter((one) => one.right <= at),
        own.filter((one) => one.left >= at - ALIGNED),
      ];
      const isFull = (from: number, to: number) => (line: Placed) =>
        line.right - line.left > FULL * (to - from);
      const isText =
        first.length >= FEWEST_LINES &&
        second.filter((line) => line.left < at + ALIGNED).length >= FEWEST_LINES &&
        first.filter(isFull(left, at)).length >= FEWEST_FULL &&
        second.filter(isFull(at, right)).length >= FEWEST_FULL;
      if (isText && own.some(({ text }) => SPEED.test(text)))
        found.push({ left, right, at, top, bottom: endOf(first, second, bottom) });
    }
  }
  return found;
}

/** The text below both begins with a gap, and may be so short that it stands below the first one only. */
function endOf(first: readonly Placed[], second: readonly Placed[], bottom: number): number {
  const last = Math.max(...second.map(({ y }) => y));
  const own = [...first].sort((a, b) => a.y - b.y);
  const next = own.find(
    ({ y, size }, at) => at > 0 && y > last + size && y - own[at - 1]!.y > GAP * size,
  );
  return next ? next.y - 0.5 * next.size : bottom;
}

const TYPE = /^\W*(?:Tiny|Small|Medium|Large|Huge|Gargantuan)\s\p{L}.*,/u;

/** Puts the second column of each stat block below its first, and moves down what stands below both. */
export function unfolded(lines: readonly Line[], width: number): Line[] {
  let all = [...lines];
  for (const { left, right, at, top, bottom } of columnsOf(lines, width).inner.sort(
    (a, b) => b.top - a.top,
  )) {
    const isHere = (line: Line) => line.left >= left - ALIGNED && line.right <= right + ALIGNED;
    const own = all.filter((line) => isHere(line) && line.y > top && line.y < bottom);
    const first = own.filter((line) => line.right <= at).sort((a, b) => a.y - b.y);
    const second = own.filter((line) => line.right > at).sort((a, b) => a.y - b.y);
    const step = 1.3 * middle(own.map(({ size }) => size))!;
    // Several blocks can stand below each other: each has both of its columns before the next one.
    const names = first.filter((_, place) => TYPE.test(first[place + 1]?.text ?? '')).slice(1);
    const cuts = names.map((name) => cutAbove(name, second));
    const partOf = (line: Line) =>
      line.right <= at
        ? names.filter(({ y }) => line.y >= y).length
        : cuts.filter((y) => line.y > y).length;
    const moved = new Map<Line, Line>();
    let end = Math.min(...own.map(({ y }) => y));
    for (let part = 0; part <= names.length; part++) {
      for (const column of [first, second]) {
        const stack = column.filter((line) => partOf(line) === part);
        const from = stack[0]?.y ?? 0;
        const aside = column === second ? at - left : 0;
        for (const line of stack) {
          moved.set(line, {
            ...line,
            left: line.left - aside,
            right: line.right - aside,
            y: end + line.y - from,
          });
        }
        if (stack.length > 0) end += stack.at(-1)!.y - from + step;
      }
    }
    const lower = end - step - Math.max(...own.map(({ y }) => y));
    all = all.map((line) => {
      const own = moved.get(line);
      return own ?? (isHere(line) && line.y >= bottom ? { ...line, y: line.y + lower } : line);
    });
  }
  return all;
}

/** The widest gap beside the name of the next block. */
function cutAbove({ y, size }: Line, lines: readonly Line[]): number {
  const near = lines.filter((line) => line.y > y - 5 * size && line.y < y + 2 * size);
  const gaps = near.slice(1).map((line, at) => ({ y: near[at]!.y, gap: line.y - near[at]!.y }));
  return gaps.reduce((a, b) => (b.gap > a.gap ? b : a), { y: y - size, gap: 0 }).y;
}
