import type { Canvas, ImageData } from '@napi-rs/canvas';
import { withoutDarkBars } from './darkBars';

/** The paper's own shade is looked for in squares of so many points. */
const SQUARE = 9;
/** Of a square's dots, letters take at most so many. */
const PAPER_SHARE = 0.25;
/** What is nearly as light as the paper is paper: the other side's print, seen through it. */
const WHITE = 0.95;
/** Degrees. A page lies no more askew on the glass. */
const MOST_ASKEW = 2.5;
const HARDLY_ASKEW = 0.1;

/**
 * The picture of a page as a recogniser wants it: black on white wherever a shadow, a box or the age of the paper
 * lay below the letters, and with its lines straight. Each point of the page takes `scale` dots.
 */
export async function cleanPicture(drawn: Canvas, scale: number): Promise<Canvas> {
  const { width, height } = drawn;
  const context = drawn.getContext('2d');
  const picture = context.getImageData(0, 0, width, height);
  withEvenPaper(picture, Math.round(SQUARE * scale));
  context.putImageData(picture, 0, 0);
  const askew = askewBy(picture, scale);
  const straight = Math.abs(askew) < HARDLY_ASKEW ? drawn : await turnedBack(drawn, askew);
  withoutDarkBars(straight, scale);
  return straight;
}

async function turnedBack(drawn: Canvas, askew: number): Promise<Canvas> {
  const { width, height } = drawn;
  const { createCanvas } = await import('@napi-rs/canvas');
  const straight = createCanvas(width, height);
  const turned = straight.getContext('2d');
  turned.fillStyle = '#fff';
  turned.fillRect(0, 0, width, height);
  turned.translate(width / 2, height / 2);
  turned.rotate((-askew * Math.PI) / 180);
  turned.imageSmoothingQuality = 'high';
  turned.drawImage(drawn, -width / 2, -height / 2);
  turned.resetTransform();
  return straight;
}

/** Makes a picture grey, and each dot as dark as it is beside the paper around it. */
function withEvenPaper({ width, height, data }: ImageData, square: number): void {
  const grey = new Uint8Array(width * height);
  for (let at = 0, from = 0; at < grey.length; at++, from += 4) {
    grey[at] = (data[from]! * 77 + data[from + 1]! * 151 + data[from + 2]! * 28) >> 8;
  }
  const across = Math.ceil(width / square);
  const down = Math.ceil(height / square);
  const squares = new Float32Array(across * down);
  const counts = new Uint32Array(256);
  for (let place = 0; place < squares.length; place++) {
    const left = (place % across) * square;
    const top = Math.floor(place / across) * square;
    const [right, bottom] = [Math.min(width, left + square), Math.min(height, top + square)];
    counts.fill(0);
    for (let y = top; y < bottom; y++) {
      for (let x = left; x < right; x++) counts[grey[y * width + x]!]!++;
    }
    let shade = 255;
    let lighter = counts[shade]!;
    while (lighter < PAPER_SHARE * (right - left) * (bottom - top)) lighter += counts[--shade]!;
    squares[place] = shade;
  }
  // A square full of letters has its paper beside it.
  const lightest = around(squares, across, down, (shades) => Math.max(...shades));
  const paper = around(
    lightest,
    across,
    down,
    (shades) => shades.reduce((a, b) => a + b) / shades.length,
  );
  const columns = Array.from({ length: width }, (_, x) => between(x, square, across));
  for (let y = 0, at = 0; y < height; y++) {
    const row = between(y, square, down);
    const [above, below] = [row.from * across, row.to * across];
    for (let x = 0; x < width; x++, at++) {
      const { from, to, share } = columns[x]!;
      const upper = paper[above + from]! * (1 - share) + paper[above + to]! * share;
      const lower = paper[below + from]! * (1 - share) + paper[below + to]! * share;
      const own = upper * (1 - row.share) + lower * row.share;
      const shade = (255 * grey[at]!) / (own * WHITE);
      data[at * 4] = data[at * 4 + 1] = data[at * 4 + 2] = shade;
    }
  }
}

/** Between the middles of which two squares a dot lies, and how far on the way. */
function between(dot: number, square: number, count: number) {
  const place = Math.max(0, Math.min(count - 1, (dot + 0.5) / square - 0.5));
  const from = Math.floor(place);
  return { from, to: Math.min(count - 1, from + 1), share: place - from };
}

function around(
  squares: Float32Array,
  across: number,
  down: number,
  of: (shades: number[]) => number,
): Float32Array {
  return squares.map((_, place) => {
    const [x, y] = [place % across, Math.floor(place / across)];
    const shades: number[] = [];
    for (let row = Math.max(0, y - 1); row <= Math.min(down - 1, y + 1); row++) {
      for (let column = Math.max(0, x - 1); column <= Math.min(across - 1, x + 1); column++) {
        shades.push(squares[row * across + column]!);
      }
    }
    return of(shades);
  });
}

/** So many dots across are enough to see how lines lie. Down the page each one counts. */
const DOTS_ACROSS = 300;
const INK = 70;
/** About as wide as a column, in points. */
const STRIP = 200;
/** Lines and the blanks between them are higher, in points. */
const LOW = 1.5;

/** How far the lines of a page fall, in degrees: when they are straight, inked and empty rows differ most. */
export function askewBy({ width, height, data }: ImageData, scale: number): number {
  const step = Math.max(1, Math.round(width / DOTS_ACROSS));
  const apart = Math.max(1, Math.round(LOW * scale));
  // Columns have their lines at heights of their own.
  const strips = Math.max(1, Math.round(width / (STRIP * scale)));
  const room = Math.ceil(width * 0.03);
  const ink: { x: number; y: number; dark: number }[] = [];
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x += step) {
      const dark = 255 - data[(y * width + x) * 4]!;
      const strip = Math.floor((x * strips) / width);
      const top = strip * (height + 2 * room) + room;
      if (dark > INK) ink.push({ x: x - ((strip + 0.5) * width) / strips, y: y + top, dark });
    }
  }
  const contrast = (degrees: number): number => {
    const slope = Math.tan((degrees * Math.PI) / 180);
    const rows = new Float64Array(strips * (height + 2 * room));
    for (const { x, y, dark } of ink) rows[Math.round(y - x * slope)]! += dark;
    return rows.reduce((sum, row, at) => sum + (row - (rows[at - apart] ?? 0)) ** 2, 0);
  };
  const best = (from: number, to: number, by: number): number => {
    const all = Array.from({ length: Math.round((to - from) / by) + 1 }, (_, at) => from + at * by);
    const contrasts = all.map(contrast);
    const most = Math.max(...contrasts);
    // Where lines are nearly straight, some are the same.
    const straightest = all.filter((_, at) => contrasts[at] === most);
    return straightest[straightest.length >> 1]!;
  };
  const near = best(-MOST_ASKEW, MOST_ASKEW, 0.25);
  return best(near - 0.2, near + 0.2, 0.05);
}
