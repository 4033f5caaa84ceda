import type { PageViewport, PDFPageProxy } from 'pdfjs-dist';
import type { Line } from './lines';

/** What is painted behind text, or drawn around it. Lengths are points, from the page's top left. */
interface Place {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

export interface Box extends Place {
  /** The same for all boxes in one colour. */
  look: string;
}

/** What is smaller is a cell, a ribbon behind a title or a rule. */
const NARROWEST = 60;
const LOWEST = 34;
/** What is both so wide and so high is the paper. */
const PAPER = 0.88;
/** A line that is thinner has nothing in it. */
const THIN = 4;
/** Pictures are painted with more points than that. */
const MOST_POINTS = 100;

type Matrix = readonly number[];

const times = ([a, b, c, d, e, f]: Matrix, [A, B, C, D, E, F]: Matrix): Matrix => [
  a! * A! + c! * B!,
  b! * A! + d! * B!,
  a! * C! + c! * D!,
  b! * C! + d! * D!,
  a! * E! + c! * F! + e!,
  b! * E! + d! * F! + f!,
];

/**
 * Tells each line in which kind of box it stands: the smallest one around it. `boxes` has those of each page; what is
 * left of one at the top of a column is as wide as the others of its colour, but may be low.
 */
export function withBoxes<Page extends { lines: Line[] }>(
  pages: readonly Page[],
  boxes: ReadonlyMap<number, readonly Box[]>,
): Page[] {
  const kindOf = ({ look, left, right }: Box) => `${look} ${Math.round((right - left) / 3)}`;
  const isHigh = ({ top, bottom }: Box) => bottom - top >= LOWEST;
  const known = new Set([...boxes.values()].flatMap((all) => all.filter(isHigh).map(kindOf)));
  return pages.map((page, at) => {
    const here = boxes.get(at)?.filter((box) => isHigh(box) || known.has(kindOf(box))) ?? [];
    if (here.length === 0) return page;
    return {
      ...page,
      lines: page.lines.map((line) => {
        const box = boxAround(line, here);
        return box ? { ...line, box: box.look } : line;
      }),
    };
  });
}

function boxAround(line: Line, boxes: readonly Box[]): Box | undefined {
  const y = line.y - 0.3 * line.size;
  return boxes
    .filter(
      ({ left, right, top, bottom }) =>
        left <= line.left + 2 && right >= line.right - 2 && top < y && bottom > y,
    )
    .sort((a, b) => areaOf(a) - areaOf(b))[0];
}

const areaOf = ({ left, right, top, bottom }: Box) => (right - left) * (bottom - top);

export async function boxesOf(
  page: PDFPageProxy,
  { transform, width, height }: PageViewport,
): Promise<Box[]> {
  const { OPS } = await import('pdfjs-dist/legacy/build/pdf.mjs');
  const filled = new Set([OPS.fill, OPS.eoFill, OPS.fillStroke, OPS.eoFillStroke]);
  const stroked = new Set([OPS.stroke, OPS.closeStroke]);
  const { fnArray, argsArray } = await page.getOperatorList();
  const whole = { left: 0, top: 0, right: width, bottom: height };
  let now = { place: transform as Matrix, fill: '', stroke: '', clip: whole };
  let isClip = false;
  const before: (typeof now)[] = [];
  const all: Box[] = [];
  for (const [at, done] of fnArray.entries()) {
    const args = argsArray[at];
    if (done === OPS.save) before.push(now);
    else if (done === OPS.restore) now = before.pop() ?? now;
    else if (done === OPS.transform) now = { ...now, place: times(now.place, args) };
    else if (done === OPS.paintFormXObjectBegin) {
      before.push(now);
      if (args[0]) now = { ...now, place: times(now.place, args[0]) };
    } else if (done === OPS.paintFormXObjectEnd) now = before.pop() ?? now;
    else if (done === OPS.setFillRGBColor) now = { ...now, fill: String(args[0]) };
    else if (done === OPS.setFillColorN) now = { ...now, fill: 'pattern' };
    else if (done === OPS.setStrokeRGBColor) now = { ...now, stroke: String(args[0]) };
    else if (done === OPS.clip || done === OPS.eoClip) isClip = true;
    else if (done === OPS.constructPath) {
      const [how, [path], corners] = args as [number, [ArrayLike<number> | null], Matrix | null];
      if (!corners) continue;
      const place = within(now.clip, placeOf(corners, now.place));
      if (isClip) now = { ...now, clip: place };
      isClip = false;
      if ((path?.length ?? 0) > MOST_POINTS) continue;
      if (filled.has(how)) all.push({ ...place, look: now.fill });
      else if (stroked.has(how)) all.push({ ...place, look: `line ${now.stroke}` });
    }
  }
  const isPaper = ({ left, right, top, bottom }: Box) =>
    right - left > PAPER * width && bottom - top > PAPER * height;
  return [...all, ...betweenLines(all)].filter(
    (box) => box.right - box.left >= NARROWEST && box.bottom - box.top >= THIN && !isPaper(box),
  );
}

function placeOf([left, top, right, bottom]: Matrix, place: Matrix): Place {
  const [a, b, c, d, e, f] = place as [number, number, number, number, number, number];
  const xs = [a * left! + c * top! + e, a * right! + c * bottom! + e];
  const ys = [b * left! + d * top! + f, b * right! + d * bottom! + f];
  return {
    left: Math.min(...xs),
    right: Math.max(...xs),
    top: Math.min(...ys),
    bottom: Math.max(...ys),
  };
}

const within = (outer: Place, inner: Place): Place => ({
  left: Math.max(outer.left, inner.left),
  top: Math.max(outer.top, inner.top),
  right: Math.min(outer.right, inner.right),
  bottom: Math.min(outer.bottom, inner.bottom),
});

/** A frame can be drawn as lines of its own: two at the sides, as high as each other. */
function betweenLines(all: readonly Box[]): Box[] {
  const sides = all.filter(
    ({ left, right, top, bottom }) => right - left < THIN && bottom - top >= LOWEST,
  );
  return sides.flatMap((side) => {
    const other = sides.find(
      ({ left, top, bottom }) =>
        left > side.left + NARROWEST &&
        Math.abs(top - side.top) < THIN &&
        Math.abs(bottom - side.bottom) < THIN,
    );
    return other ? [{ ...side, right: other.right, look: `sides ${side.look}` }] : [];
  });
}
