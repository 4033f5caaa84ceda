import type { Canvas } from '@napi-rs/canvas';
import { middle, type ScannedLine, type Word, wordsOfHocr } from './hocr';
import type { Recogniser } from './recogniser';

/*
 * Nothing in a book tells that a letter of a name is wrong. So names are read again, larger, where the recogniser isn't
 * sure of them. Many are printed in small capitals, and it takes the small ones for other letters: "Wipow's CANDLE".
 * These are made as high as the large ones.
 */

/** So sure of all words is the recogniser where nothing needs a second look. */
const SURE = 90;
/** Of words in plain letters it's less sure, and right. */
const SURE_IN_PLAIN = 75;
const LONGEST = 60;
/** Names are so much larger than the text. */
const LARGER = 1.12;

/** Reads unsure names once more. Each point takes `scale` dots of the picture. */
export async function withSurerNames(
  lines: readonly ScannedLine[],
  picture: Canvas,
  scale: number,
  recogniser: Recogniser,
): Promise<ScannedLine[]> {
  const ofText = middle(lines.flatMap(({ size, text }) => Array(text.length).fill(size))) ?? 0;
  const all: ScannedLine[] = [];
  for (const line of lines) {
    const least = Math.min(...(line.sure ?? [0]));
    const letters = line.text.match(/\p{L}/gu)?.length ?? 0;
    const mayBeName = letters > 3 && line.text.length <= LONGEST && !/\d/.test(line.text);
    const isInCapitals = hasSmallCapitals(line.text);
    const isUnsure = isInCapitals
      ? least < SURE
      : least < SURE_IN_PLAIN && line.size > LARGER * ofText;
    if (!mayBeName || !isUnsure) {
      all.push(line);
      continue;
    }
    const marks = lettersOf(line, picture, scale);
    const readings: Word[][] = [];
    for (const height of marks.length > 0 ? HEIGHTS : []) {
      const drawn = await drawLarge(picture, marks, height, isInCapitals);
      readings.push(wordsOfHocr(recogniser.readLine(drawn)));
    }
    const isWhole = readings.every(({ length }) => length === line.text.split(' ').length);
    const own = isWhole && readings.length > 0 && (isInCapitals ? inCapitals : inPlain)(line, readings);
    all.push(own || line);
  }
  return all;
}

/** Letters that no word has beside each other, or hardly anything but capitals. */
function hasSmallCapitals(text: string): boolean {
  const capitals = text.match(/\p{Lu}/gu)?.length ?? 0;
  const letters = text.match(/\p{L}/gu)?.length ?? 0;
  return capitals > 0.35 * letters || /\p{Ll}\p{Lu}/u.test(text);
}

type Reading = (line: ScannedLine, readings: readonly Word[][]) => ScannedLine | null;

const inCapitals: Reading = (line, [first, second]) => {
  const words = line.text.split(' ').map((text, at) => {
    const sure = line.sure?.[at] ?? 0;
    if (sure >= SURE) return { text, sure };
    const [less, more] = [first![at]!, second![at]!].sort((a, b) => a.sure - b.sure) as [Word, Word];
    return isSame(less, more) ? withSure(more) : { text: more.text, sure: less.sure };
  });
  if (!words.every(({ text }) => IN_CAPITALS.test(text))) return null;
  const text = words.map((word) => word.text.toUpperCase()).join(' ');
  return { ...line, text, sure: words.map(({ sure }) => sure) };
};

const inPlain: Reading = (line, readings) => {
  const sure = line.text.split(' ').map((text, at) => {
    const isRead = readings.some((words) => isSame(words[at]!, { text }));
    return isRead ? SURE : (line.sure?.[at] ?? 0);
  });
  return { ...line, sure };
};

/** What was read twice is there, however odd it looks to a recogniser. */
const withSure = ({ text, sure }: Word) => ({ text, sure: Math.max(SURE, sure) });

const isSame = (a: Pick<Word, 'text'>, b: Pick<Word, 'text'>): boolean =>
  plain(a.text) === plain(b.text);
const plain = (text: string) => text.toUpperCase().replace(/[’‘`]/g, "'");

/** Some letters look the same in both sizes. */
const IN_CAPITALS = /^[^\p{Ll}]*(?:[cosuvwxz][^\p{Ll}]*)*$/u;

/** The thinnest strokes hold a letter together. */
const DARK = 200;
/** So many dots high are capitals that a recogniser reads well. What it sees in both is there. */
const HEIGHTS = [34, 46];
const ROOM = 16;
/** Of a large letter's height; what is lower is a mark between letters. */
const SMALLEST = 0.6;

/** Dots of the picture. */
interface Letter {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** A name whose highest letters are so high; `isEven`: all of them are. */
async function drawLarge(
  picture: Canvas,
  letters: readonly Letter[],
  height: number,
  isEven: boolean,
) {
  const { createCanvas } = await import('@napi-rs/canvas');
  const first = Math.min(...letters.map(({ top }) => top));
  const highest = Math.max(...letters.map(({ top, bottom }) => bottom - top));
  const larger = height / highest;
  const width = letters.at(-1)!.right - letters[0]!.left;
  const line = createCanvas(Math.ceil(2 * width * larger) + 2 * ROOM, 1.4 * height + 2 * ROOM);
  const context = line.getContext('2d');
  context.fillStyle = '#fff';
  context.fillRect(0, 0, line.width, line.height);
  context.imageSmoothingQuality = 'high';
  let x = ROOM;
  for (const [at, { left, right, top, bottom }] of letters.entries()) {
    const own = [right - left, bottom - top] as const;
    const isRaised = isEven && own[1] > SMALLEST * highest;
    const zoom = isRaised ? height / own[1] : larger;
    const y = ROOM + (isRaised ? 0 : (top - first) * larger);
    if (at > 0) x += (left - letters[at - 1]!.right) * larger;
    context.drawImage(picture, left, top, ...own, x, y, own[0] * zoom, own[1] * zoom);
    x += own[0] * zoom;
  }
  return context.getImageData(0, 0, Math.ceil(x) + ROOM, line.height);
}

/** What hangs together is a letter, also where an apostrophe reaches over it. Other lines reach over the edges. */
function lettersOf({ left, right, y, size }: ScannedLine, picture: Canvas, scale: number) {
  const x0 = Math.max(0, Math.round((left - 1) * scale));
  const y0 = Math.max(0, Math.round((y - 1.1 * size) * scale));
  const width = Math.min(picture.width, Math.round((right + 1) * scale)) - x0;
  const height = Math.min(picture.height, Math.round((y + 0.3 * size) * scale)) - y0;
  const { data } = picture.getContext('2d').getImageData(x0, y0, width, height);
  const isInk = Array.from({ length: width * height }, (_, at) => data[at * 4]! < DARK);
  const letters: Letter[] = [];
  for (let x = 0; x < width; x++) {
    for (let y = 0; y < height; y++) {
      if (!isInk[y * width + x]) continue;
      const letter = { left: x, right: x + 1, top: y, bottom: y + 1 };
      const open = [[x, y] as const];
      for (let dot = open.pop(); dot; dot = open.pop()) {
        const [column, row] = dot;
        const at = row * width + column;
        if (column < 0 || column >= width || !isInk[at]) continue;
        isInk[at] = false;
        letter.left = Math.min(letter.left, column);
        letter.right = Math.max(letter.right, column + 1);
        letter.top = Math.min(letter.top, row);
        letter.bottom = Math.max(letter.bottom, row + 1);
        for (const down of [-1, 0, 1]) {
          for (const across of [-1, 0, 1]) open.push([column + across, row + down]);
        }
      }
      if (letter.top > 0 && letter.bottom < height) letters.push(letter);
    }
  }
  return letters.map(({ left, right, top, bottom }) => ({
    left: left + x0,
    right: right + x0,
    top: top + y0,
    bottom: bottom + y0,
  }));
}
