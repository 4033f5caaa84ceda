import type { Range } from '@shared/notes/phraseFinder';

/** A stretch of one line that is drawn in a way of its own. */
export interface Mark extends Range {
  className: string;
  /** A card's colour, for the line below its name. */
  colour?: string;
}

/** A mark, or the plain text between two. */
interface Piece<M> {
  text: string;
  mark?: M;
}

interface DrawnPiece<M> extends Piece<M> {
  node: HTMLElement | Text;
}

interface DrawnLine<M> {
  text: string;
  pieces: DrawnPiece<M>[];
  node: HTMLElement;
}

/**
 * Draws marks under the text of a field: the same text once more, unseen but for its marks. Only what
 * changed is drawn again, so typing stays quick in a text of any length.
 */
export class MarkLayer<M extends Mark> {
  private lines: DrawnLine<M>[] = [];
  private marksOf: ((line: string) => M[]) | undefined;

  constructor(private readonly root: HTMLElement) {}

  draw(text: string, marksOf: (line: string) => M[]): void {
    const isSameFinder = marksOf === this.marksOf;
    this.marksOf = marksOf;
    this.lines = redraw(this.root, this.lines, text.split('\n'), {
      isDrawn: (line, wanted) => isSameFinder && line.text === wanted,
      draw: (wanted, old) => drawLine(piecesOf(wanted, marksOf(wanted)), wanted, old),
    });
  }

  /** Every mark, by its place in its line. */
  all(): M[] {
    return this.lines.flatMap((line) => line.pieces.flatMap(({ mark }) => mark ?? []));
  }

  /** The mark under a point of the window, with its place in the whole text. */
  at(x: number, y: number): (M & Range) | undefined {
    const line = this.lines.find(({ node }) => isInside(node.getBoundingClientRect(), x, y));
    const hit = line?.pieces.find(
      ({ mark, node }) =>
        mark && [...(node as HTMLElement).getClientRects()].some((box) => isInside(box, x, y)),
    );
    return hit?.mark && placed(hit.mark, this.startOf(line!));
  }

  /** The mark that holds a place of the text. */
  around(place: number): (M & Range) | undefined {
    for (const line of this.lines) {
      const start = this.startOf(line);
      const hit = line.pieces.find(
        ({ mark }) => mark && start + mark.from <= place && place <= start + mark.to,
      );
      if (hit?.mark) return placed(hit.mark, start);
    }
    return undefined;
  }

  private startOf(line: DrawnLine<M>): number {
    const before = this.lines.slice(0, this.lines.indexOf(line));
    return before.reduce((length, { text }) => length + text.length + 1, 0);
  }
}

function piecesOf<M extends Mark>(text: string, marks: readonly M[]): Piece<M>[] {
  const pieces: Piece<M>[] = [];
  let at = 0;
  for (const mark of marks) {
    pieces.push(
      { text: text.slice(at, mark.from) },
      { text: text.slice(mark.from, mark.to), mark },
    );
    at = mark.to;
  }
  return [...pieces, { text: text.slice(at) }];
}

function drawLine<M extends Mark>(
  wanted: Piece<M>[],
  text: string,
  old?: DrawnLine<M>,
): DrawnLine<M> {
  const node = old?.node ?? document.createElement('div');
  const pieces = redraw(node, old?.pieces ?? [], wanted, { isDrawn: looksSame, draw: drawPiece });
  // A mark that was kept may have moved.
  return { text, node, pieces: pieces.map((piece, at) => ({ ...piece, mark: wanted[at]!.mark })) };
}

function looksSame<M extends Mark>(a: Piece<M>, b: Piece<M>): boolean {
  return (
    a.text === b.text &&
    a.mark?.className === b.mark?.className &&
    a.mark?.colour === b.mark?.colour
  );
}

function drawPiece<M extends Mark>({ text, mark }: Piece<M>, old?: DrawnPiece<M>): DrawnPiece<M> {
  if (!mark && old?.node instanceof Text) {
    retype(old.node, text);
    return { text, node: old.node };
  }
  if (!mark) return { text, node: document.createTextNode(text) };
  const node = document.createElement('span');
  node.className = mark.className;
  if (mark.colour) node.style.setProperty('--tc', mark.colour);
  node.textContent = text;
  return { text, mark, node };
}

/** Changes only the letters that differ: the browser then sets only those anew. */
function retype(node: Text, text: string): void {
  const { from, to, toAfter } = difference(node.data, text, (a, b) => a === b);
  node.replaceData(from, to - from, text.slice(from, toAfter));
}

/** Draws the children that changed. A single one that changed may keep its node. */
function redraw<D extends { node: ChildNode }, W>(
  parent: HTMLElement,
  drawn: D[],
  wanted: readonly W[],
  { isDrawn, draw }: { isDrawn: (drawn: D, wanted: W) => boolean; draw: (wanted: W, old?: D) => D },
): D[] {
  const { from, to, toAfter } = difference(drawn, wanted, isDrawn);
  const old = drawn.slice(from, to);
  const next = drawn[to]?.node ?? null;
  const isOne = old.length === 1 && toAfter - from === 1;
  const fresh = wanted.slice(from, toAfter).map((one) => draw(one, isOne ? old[0] : undefined));
  for (const { node } of old) if (node !== fresh[0]?.node) node.remove();
  for (const { node } of fresh) if (node !== old[0]?.node) parent.insertBefore(node, next);
  return [...drawn.slice(0, from), ...fresh, ...drawn.slice(to)];
}

/** Where two lists differ: from `from` to `to` in the first, to `toAfter` in the second. */
function difference<A, B>(
  before: ArrayLike<A>,
  after: ArrayLike<B>,
  isSame: (before: A, after: B) => boolean,
): { from: number; to: number; toAfter: number } {
  const shorter = Math.min(before.length, after.length);
  let from = 0;
  while (from < shorter && isSame(before[from]!, after[from]!)) from++;
  let [to, toAfter] = [before.length, after.length];
  while (to > from && toAfter > from && isSame(before[to - 1]!, after[toAfter - 1]!)) {
    to--;
    toAfter--;
  }
  return { from, to, toAfter };
}

function placed<M extends Mark>(mark: M, start: number): M & Range {
  return { ...mark, from: start + mark.from, to: start + mark.to };
}

function isInside(box: DOMRect, x: number, y: number): boolean {
  return box.left <= x && x <= box.right && box.top <= y && y <= box.bottom;
}
