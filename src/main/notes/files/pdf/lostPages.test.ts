import { deflateSync } from 'node:zlib';
import { aPdf, withoutPage } from '@tests/pdf';
import { expect, test } from 'vitest';
import { LOST_PAGE } from './lostPages';
import { pdfPages } from './pdfPages';

const BELLS = [
  'The first bell is cracked.',
  'The second bell is sold.',
  'The third is under water.',
];
const printed = aPdf(BELLS.map((line) => ({ lines: [line] })));

/** As most programs write them: pages and their list are packed together, and the table of objects is, too. */
function packedWithout(lost: number): Buffer {
  const parts: Buffer[] = [];
  const places = new Map<number, number>();
  const end = () => parts.reduce((sum, { length }) => sum + length, 0);
  const put = (text: string | Buffer) => parts.push(Buffer.from(text as string, 'latin1'));
  const stream = (number: number, about: string, data: Buffer | string) => {
    places.set(number, end());
    put(`${number} 0 obj\n<<${about}/Length ${data.length}>>\nstream\n`);
    put(data);
    put('\nendstream\nendobj\n');
  };
  put('%PDF-1.7\n');
  for (const [at, line] of BELLS.entries())
    stream(11 + at, '', `BT /F 12 Tf 72 720 Td (${line}) Tj ET`);
  const font = '<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>';
  const pageOf = (number: number) =>
    `<</Type/Page/Parent 5 0 R/MediaBox[0 0 612 792]/Resources<</Font<</F ${font}>>>>/Contents 1${number} 0 R>>`;
  const packed = new Map([
    [4, '<</Type/Catalog/Pages 5 0 R>>'],
    [5, '<</Type/Pages/Kids[1 0 R 2 0 R 3 0 R]/Count 3>>'],
    ...[1, 2, 3].map((number) => [number, pageOf(number)] as const),
  ]);
  packed.delete(lost);
  const objects = [...packed.values()];
  const before = (at: number) => objects.slice(0, at).join(' ').length + Math.min(at, 1);
  const head = `${[...packed.keys()].map((number, at) => `${number} ${before(at)}`).join(' ')} `;
  const about = `/Type/ObjStm/N ${objects.length}/First ${head.length}/Filter/FlateDecode`;
  stream(6, about, deflateSync(head + objects.join(' ')));
  const table = end();
  const rows = Array.from({ length: 14 }, (_, number) => {
    const at = [...packed.keys()].indexOf(number);
    const place = number === 7 ? table : places.get(number);
    return at >= 0 ? [2, 0, 6, at] : place ? [1, place >> 8, place & 255, 0] : [0, 0, 0, 0];
  });
  stream(7, '/Type/XRef/Size 14/Root 4 0 R/W[1 2 1]', Buffer.from(rows.flat()));
  put(`startxref\n${table}\n%%EOF\n`);
  return Buffer.concat(parts);
}

test.each([1, 2, 3])('a PDF without its page %i gives all the others', async (lost) => {
  const rest = BELLS.with(lost - 1, LOST_PAGE);
  expect(await pdfPages(withoutPage(printed, lost))).toEqual(rest);
  expect(await pdfPages(packedWithout(lost))).toEqual(rest);
});

test('a whole PDF stays as it is', async () => {
  expect(await pdfPages(packedWithout(0))).toEqual(BELLS);
});
