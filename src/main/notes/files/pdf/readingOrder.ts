import { isBeside, type Line } from './lines';

/** Lines that were drawn one after the other, and belong together. */
export interface Run {
  lines: Line[];
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** A larger step down may have something else in it, such as a box that was drawn later. */
const STEP = 1.8;
/** A cell of a table begins beside the one before, at most so many lines above its end. */
const CELL_LINES = 12;
/** What is so wide, measured by the page, is a line of text and no cell. */
const WIDE = 0.2;

/**
 * Puts the lines of a page in the order in which one reads them. A file has them as they were drawn, with
 * boxes last. Within a run that order holds, so tables stay whole; only runs change places.
 */
export const readingOrder = (lines: readonly Line[], pageWidth: number): Run[] =>
  sorted(runsOf(lines, pageWidth), guttersOf(lines, pageWidth));

/** The runs in the order of the file. */
export function runsOf(lines: readonly Line[], pageWidth: number): Run[] {
  const gutters = guttersOf(lines, pageWidth);
  const runs: Run[] = [];
  for (const line of lines) {
    const run = runs.at(-1);
    if (run && goesOn(run, line, gutters, pageWidth)) {
      run.lines.push(line);
      run.left = Math.min(run.left, line.left);
      run.right = Math.max(run.right, line.right);
      run.top = Math.min(run.top, line.y);
      run.bottom = Math.max(run.bottom, line.y);
    } else {
      const { left, right, y } = line;
      runs.push({ lines: [line], left, right, top: y, bottom: y });
    }
  }
  return runs;
}

function goesOn(run: Run, line: Line, gutters: readonly number[], pageWidth: number): boolean {
  const last = run.lines.at(-1)!;
  const size = Math.max(last.size, line.size);
  const isAcross = gutters.some((x) => last.right <= x && line.left >= x);
  if (line.left >= last.right - size) {
    const isText = (one: Line) => one.right - one.left > WIDE * pageWidth;
    if (isBeside(last, line)) return !(isAcross && isText(last) && isText(line));
    if (line.y < last.y) return !isAcross && last.y - line.y < CELL_LINES * size;
  }
  // The next line of a cell stands beside those of the cells before it.
  const isInCell = line.y <= run.bottom && line.y > last.y && overlaps(last, line);
  const step = line.y - (isInCell ? last.y : run.bottom);
  return (
    step > 0 &&
    step <= STEP * size &&
    overlaps(run, line) &&
    // What stands below and right of a line is in another column.
    line.left < last.right &&
    // A heading above two columns belongs to both.
    !gutters.some((x) => isOver(run, x) !== isOver(line, x))
  );
}

const isOver = ({ left, right }: { left: number; right: number }, x: number) =>
  left < x && right > x;

/** The middles of the gaps between columns: lines of text end before them and begin behind them. */
export function guttersOf(lines: readonly Line[], pageWidth: number): number[] {
  const wide = lines.filter(({ left, right }) => right - left > WIDE * pageWidth);
  const begins = new Map<number, number>();
  for (const { left } of wide) {
    const x = Math.round(left / 4);
    begins.set(x, (begins.get(x) ?? 0) + 1);
  }
  const gutters: number[] = [];
  for (const [at, count] of [...begins].sort(([a], [b]) => a - b)) {
    if (count < 3) continue;
    const x = at * 4 - 3;
    const before = wide.filter(({ right }) => right <= x);
    const over = wide.filter((line) => isOver(line, x)).length;
    if (before.length < 3 || over > before.length) continue;
    const gutter = (x + Math.max(...before.map(({ right }) => right))) / 2;
    if (gutter - (gutters.at(-1) ?? 0) > WIDE * pageWidth) gutters.push(gutter);
  }
  return gutters.length > 0 ? gutters : gutterOfFew(wide, lines);
}

/** On the last page of a chapter two columns may have a few lines only. */
const FEW = 6;

function gutterOfFew(wide: readonly Line[], lines: readonly Line[]): number[] {
  const second = wide.filter((line) =>
    lines.some((other) => other.right < line.left && isBeside(other, line)),
  );
  const first = wide.filter((line) => !second.includes(line));
  const [end, begin] = [
    Math.max(...first.map(({ right }) => right)),
    Math.min(...second.map(({ left }) => left)),
  ];
  return second.length > 0 && wide.length <= FEW && end < begin ? [(end + begin) / 2] : [];
}

/**
 * Other orders in which a page can be read, where it is put together from parts with columns of their own: whether one
 * reads down a column first, or what stands side by side between two white strips.
 */
export function otherOrders(runs: readonly Run[]): Run[][] {
  const flows = flowsOf(runs);
  return [
    flows.reduce((all, flow) => merged(all, flow, (a, b) => a.right <= b.left || a.top < b.top)),
    flows.reduce((all, flow) => merged(all, flow, (a, b) => a.top < b.top)),
    cutUp(runs, BY_STRIPS),
    cutUp(runs, BY_COLUMNS),
  ];
}

/** Of more strips, each pair would take too long. */
const MOST_STRIPS = 12;

/**
 * Orders in which all columns are read down to a white strip across the page, and then all of them below it; also
 * down to a second strip, for what lies between the two may be a box as wide as the page.
 */
export function ordersInHalves(runs: readonly Run[]): Run[][] {
  const strips = partsOf(runs, DOWN)
    .slice(1)
    .map(([below]) => below!.top);
  const cutAt = (...cuts: number[]): Run[] => {
    const partOf = (run: Run) => cuts.filter((top) => run.bottom >= top).length;
    return [0, ...cuts].flatMap((_, part) => runs.filter((run) => partOf(run) === part));
  };
  const pairs = strips.length > MOST_STRIPS ? [] : strips;
  return [
    ...strips.map((top) => cutAt(top)),
    ...pairs.flatMap((top, at) => strips.slice(at + 1).map((next) => cutAt(top, next))),
  ];
}

export const isAbove = (a: Run, b: Run): boolean =>
  a.bottom < b.top && Math.min(a.right, b.right) - Math.max(a.left, b.left) > 5;

/** A file has the text first, and then the boxes, each of them in its own order. */
function flowsOf(runs: readonly Run[]): Run[][] {
  const flows: Run[][] = [[]];
  for (const run of runs) {
    const isBack = (other: Run) =>
      isAbove(run, other) || (run.right <= other.left && run.top < other.top);
    if (flows.at(-1)!.some(isBack)) flows.push([]);
    flows.at(-1)!.push(run);
  }
  return flows;
}

function merged(a: readonly Run[], b: readonly Run[], comesFirst: (a: Run, b: Run) => boolean) {
  const all: Run[] = [];
  let [first, second] = [0, 0];
  while (first < a.length || second < b.length) {
    const [one, other] = [a[first], b[second]];
    if (!other || (one && comesFirst(one, other))) {
      all.push(one!);
      first++;
    } else {
      all.push(other);
      second++;
    }
  }
  return all;
}

/** The two ends of a run, downwards or to the right. */
type Ends = (run: Run) => readonly [number, number];
const DOWN: Ends = ({ lines, top, bottom }) => [top - 0.8 * lines[0]!.size, bottom];
const ACROSS: Ends = ({ left, right }) => [left, right];
const BY_STRIPS = [DOWN, ACROSS];
const BY_COLUMNS = [ACROSS, DOWN];

function cutUp(runs: readonly Run[], ways: readonly Ends[]): Run[] {
  if (runs.length < 2) return [...runs];
  for (const ends of ways) {
    const parts = partsOf(runs, ends);
    if (parts.length > 1) return parts.flatMap((part) => cutUp(part, ways));
  }
  return [...runs].sort((a, b) => a.top - b.top);
}

/** What no straight white line divides belongs together. */
function partsOf(runs: readonly Run[], ends: Ends): Run[][] {
  const parts: Run[][] = [];
  let reached = Number.NEGATIVE_INFINITY;
  for (const run of [...runs].sort((a, b) => ends(a)[0] - ends(b)[0])) {
    const [from, to] = ends(run);
    if (from >= reached) parts.push([]);
    parts.at(-1)!.push(run);
    reached = Math.max(reached, to);
  }
  return parts;
}

interface Span {
  left: number;
  right: number;
}

/** Whether two things share a good part of their width. */
function overlaps(a: Span, b: Span): boolean {
  const shared = Math.min(a.right, b.right) - Math.max(a.left, b.left);
  return shared > 0.1 * Math.min(a.right - a.left, b.right - b.left);
}

/** A title in the middle of a column may stand above a line so short that they don't overlap. */
const isHeadOf = (head: Run, run: Run, gutters: readonly number[]): boolean =>
  head.lines.length < 3 &&
  head.bottom < run.top &&
  run.top - head.bottom < 3 * head.lines[0]!.size &&
  !gutters.some((x) => head.right <= x === run.left >= x && head.left >= x === run.right <= x);

/**
 * What stands above comes first, and then what stands further left, unless something lies between the two
 * that is as wide as both: what is below that waits for what is above it.
 */
function sorted(runs: readonly Run[], gutters: readonly number[]): Run[] {
  const comesFirst = (a: Run, b: Run): boolean => {
    if (overlaps(a, b) || isHeadOf(a, b, gutters) || isHeadOf(b, a, gutters)) {
      return a.top < b.top;
    }
    if (a.left > b.left) return false;
    const [upper, lower] = a.top < b.top ? [a, b] : [b, a];
    return !runs.some(
      (run) =>
        run.top > upper.bottom && run.bottom < lower.top && overlaps(run, a) && overlaps(run, b),
    );
  };
  const waiting = new Set(runs);
  const waitsFor = new Map(
    runs.map((run) => [run, runs.filter((other) => other !== run && comesFirst(other, run))]),
  );
  const order: Run[] = [];
  while (waiting.size > 0) {
    const isFree = (run: Run) => !waitsFor.get(run)!.some((other) => waiting.has(other));
    // Where things lie over each other, there may be none: then the file's order holds.
    const all = [...waiting];
    const next = all.find(isFree) ?? all[0]!;
    waiting.delete(next);
    order.push(next);
  }
  return order;
}
