import { inflateSync } from 'node:zlib';
import { listed } from '@shared/basics/listed';

/** What stands on a page that its file lacks. */
export const LOST_PAGE = 'This page is missing from the file.';

/** Of a rule book the texts have marks before them. */
const isLost = (text: string): boolean =>
  text.endsWith(LOST_PAGE) && text.length < LOST_PAGE.length + 9;

/** Their numbers, from 1. */
export const lostPagesOf = (pages: readonly string[]): number[] =>
  pages.flatMap((text, at) => (isLost(text) ? at + 1 : []));

/** Nothing stands on them. */
export const withoutLostPages = (pages: readonly string[]): string[] =>
  pages.map((text) => (isLost(text) ? '' : text));

/** "Pages 3 and 7 are missing from the file." */
export function lostPagesText(pages: readonly number[]): string {
  const [noun, verb] = pages.length === 1 ? ['Page', 'is'] : ['Pages', 'are'];
  return `${noun} ${listed(pages.map(String))} ${verb} missing from the file.`;
}

const OBJECT = /(?<!\d)(\d+)\s+\d+\s+obj\b/g;
const PAGE_LIST = /\/Kids\s*\[([^\]]*)\]/g;
const REFERENCE = /(\d+)\s+\d+\s+R\b/g;

/**
 * The same PDF with a page that says so for each that its lists of pages name and that isn't in it: readers
 * of PDFs go no further than the first of them. Null where it lacks none.
 */
export function withLostPages(pdf: Buffer): Buffer | null {
  const plain = pdf.toString('latin1');
  const packed = [...packedObjects(plain, pdf)];
  const there = new Set([...numbersIn(plain, OBJECT), ...packed.flatMap(({ numbers }) => numbers)]);
  const listed = [plain, ...packed.map(({ text }) => text)].flatMap((text) =>
    Array.from(text.matchAll(PAGE_LIST), ([, list]) => numbersIn(list!, REFERENCE)).flat(),
  );
  const lost = new Set(listed.filter((number) => !there.has(number)));
  return lost.size > 0
    ? Buffer.concat([pdf, lostPages(plain, [...lost], 1 + Math.max(...there, ...lost))])
    : null;
}

/** As a program adds to a PDF: new objects at its end, a table of them, and where the one before lies. */
function lostPages(plain: string, numbers: readonly number[], free: number): Buffer {
  let added = '\n';
  const add = (number: number, object: string) => {
    const at = String(plain.length + added.length).padStart(10, '0');
    added += `${number} 0 obj\n${object}\nendobj\n`;
    return `${number} 1\n${at} 00000 n \n`;
  };
  const font = '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>';
  const page = `<</Type/Page/MediaBox[0 0 612 792]/Resources<</Font<</F ${font}>>>>/Contents ${free} 0 R>>`;
  const words = `BT /F 14 Tf 195 420 Td (${LOST_PAGE}) Tj ET`;
  const rows = [
    ...numbers.map((number) => add(number, page)),
    add(free, `<</Length ${words.length}>>stream\n${words}\nendstream`),
  ];
  const before = plain.slice(plain.lastIndexOf('startxref')).match(/^startxref\s+(\d+)/)?.[1];
  const kept = ABOUT_ALL.map((entry) => Array.from(plain.matchAll(entry), String).at(-1) ?? '');
  const size = `/Size ${free + 1}`;
  const about = `<<${size}${kept.join('')}${before ? `/Prev ${before}` : ''}>>`;
  const table = plain.length + added.length;
  const end = `xref\n${rows.join('')}trailer\n${about}\nstartxref\n${table}\n%%EOF\n`;
  return Buffer.from(added + end, 'latin1');
}

/** What the last table says of the whole file: where it begins, and how it is locked. */
const ABOUT_ALL = [/\/Root\s+\d+\s+\d+\s+R/g, /\/Encrypt\s+\d+\s+\d+\s+R/g, /\/ID\s*\[[^\]]*\]/g];

const numbersIn = (text: string, pattern: RegExp): number[] =>
  Array.from(text.matchAll(pattern), ([, number]) => Number(number));

/** Most programs pack their small objects, lists of pages among them, together into streams. */
function* packedObjects(
  plain: string,
  pdf: Buffer,
): Generator<{ numbers: number[]; text: string }> {
  for (const { index } of plain.matchAll(/\/ObjStm\b/g)) {
    const about = plain.slice(plain.lastIndexOf('obj', index), plain.indexOf('stream', index));
    const start = /stream\r?\n/y;
    start.lastIndex = plain.indexOf('stream', index);
    const first = Number(/\/First\s+(\d+)/.exec(about)?.[1]);
    if (!first || !start.test(plain)) continue;
    try {
      const end = plain.indexOf('endstream', start.lastIndex);
      const text = inflateSync(pdf.subarray(start.lastIndex, end)).toString('latin1');
      // Before them stands the number of each, with its place.
      const head = text.slice(0, first).trim().split(/\s+/).map(Number);
      yield { numbers: head.filter((_, at) => at % 2 === 0), text };
    } catch {} // what is damaged, or locked, tells nothing
  }
}
