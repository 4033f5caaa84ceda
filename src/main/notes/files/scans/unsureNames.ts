import type { Canvas } from '@napi-rs/canvas';
import { middle, type ScannedLine, type Word, wordsOfHocr } from './hocr';
import type { Recogniser } from './recogniser';

/*
 * Nothing in a book tells that a letter of a name is wrong. So names are read again, larger, where the recogniser isn't
 * sure of them. Many are printed in small capitals, and it takes the small ones for other letters: "Wipow's CANDLE".
 * These are made as high as the large ones.
 */

/** So sure is the recogniser of words that it knows. */
const SURE = 90;
/** Of a name in plain letters it's less sure, and right. */
const SURE_IN_PLAIN = 75;
const LONGEST = 60;
/** "KEY 10 A CLOCK" */
const MOST_FIGURES = 2;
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
    const isLarge = line.size > LARGER * ofText;
    all.push(
      isUnsureName(line, isLarge) ? await readAgain(line, picture, scale, recogniser) : line,
    );
  }
  return all;
}

function isUnsureName({ text, sure = [0] }: ScannedLine, isLarge: boolean): boolean {
  const countOf = (kind: RegExp) => text.match(kind)?.length ?? 0;
  const [capitals, letters] = [countOf(/\p{Lu}/gu), countOf(/\p{L}/gu)];
  if (letters < 4 || text.length > LONGEST || countOf(/\d/g) > MOST_FIGURES) return false;
  const least = Math.min(...sure);
  const hasSmallCapitals = capitals > 0.35 * letters || /\p{Ll}\p{Lu}/u.test(text);
  return (
    least < (hasSmallCapitals ? SURE : SURE_IN_PLAIN) &&
    (hasSmallCapitals || isLarge || isTitle(text))
  );
}

const isTitle = (text: string): boolean =>
  text.split(' ').every((word) => /^[^\p{Ll}]|^(?:of|the|and|to|in|a)$/u.test(word));

async function readAgain(
  line: ScannedLine,
  picture: Canvas,
  scale: number,
  recogniser: Recogniser,
): Promise<ScannedLine> {
  const letters = lettersOf(line, picture, scale);
  const printed = line.text.split(' ');
  if (letters.length === 0) return line;
  for (const isEven of [true, false]) {
    const readings: Word[][] = [];
    for (const height of HEIGHTS) {
      const drawn = await drawLarge(picture, letters, height, isEven);
      readings.push(wordsOfHocr(recogniser.readLine(drawn)));
    }
    const [first, second] = readings as [Word[], Word[]];
    if (first.length !== printed.length || second.length !== printed.length) continue;
    const words = first.map((word, at) => surerOf(word, second[at]!));
    const text = words.map((word) => word.text).join(' ');
    if (isEven && isInCapitals(text)) {
      return { ...line, text: text.toUpperCase(), sure: words.map(({ sure }) => sure) };
    }
    if (isEven) continue;
    const isRead = (word: string, at: number) =>
      readings.some((all) => isSame(all[at]!.text, word));
    const sure = printed.map((word, at) => (isRead(word, at) ? SURE : (line.sure?.[at] ?? 0)));
    return { ...line, sure };
  }
  return line;
}

/** What was read twice is there, however odd it looks to a recogniser. */
function surerOf(a: Word, b: Word): Pick<Word, 'text' | 'sure'> {
  const [less, more] = a.sure < b.sure ? [a, b] : [b, a];
  const sure = isSame(a.text, b.text) ? Math.max(SURE, more.sure) : less.sure;
  return { text: more.text, sure };
}

const isSame = (a: string, b: string): boolean => plain(a) === plain(b);
const plain = (text: string) => text.toUpperCase().replace(/[’‘`']/g, '');

/** Small letters stay small ones, however high they are; but "O" and "o" are the same then. */
const isInCapitals = (text: string): boolean =>
  (text.match(/[\p{Lu}cosuvwxz]/gu)?.length ?? 0) > 0.8 * (text.match(/\p{L}/gu)?.length ?? 0);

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
