import { copyFileSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { unseenJob } from '@main/jobs/job';
import { createCanvas } from '@napi-rs/canvas';
import { testFolder } from '@tests/campaign';
import { aPdf } from '@tests/pdf';
import { picturesOf } from '@tests/press/aScan';
import { expect, test } from 'vitest';
import { pageText } from '../pdf/pageText';
import { pdfPages } from '../pdf/pdfPages';
import { withoutRunningHeads } from '../pdf/runningHeads';
import { cleanPicture } from './cleanPicture';
import { linesOfHocr } from './hocr';
import { unfolded } from './innerColumns';
import { scannedLines } from './scannedLines';
import { findTables } from './scoreTables';

const TEXTS = [
  ['He who holds the salt gate', 'owes a bell to the tide.'],
  ['Three ferries went out.', 'Only the ninth bell came home.'],
];

test('a page without text is read from its picture, once for all copies of the book', async () => {
  const [picture] = await picturesOf(aPdf([{ lines: TEXTS[0]! }]), { turned: 0.7, blurred: 0.6 });
  const folder = testFolder();
  const [scans, book, copy] = ['scans', 'Book.pdf', 'other'].map((name) => join(folder, name));
  writeFileSync(book!, aPdf([{ lines: TEXTS[1]! }, { lines: [], picture }, { lines: TEXTS[1]! }]));
  const recognised: number[] = [];
  const read = (path: string) =>
    pdfPages(path, { scans, onPage: (done, _, isScan) => void (isScan && recognised.push(done)) });

  const pages = await read(book!);
  expect(pages).toEqual([TEXTS[1], TEXTS[0], TEXTS[1]].map((lines) => lines!.join('\n')));
  mkdirSync(copy!);
  copyFileSync(book!, join(copy!, 'Another name.pdf'));
  expect(await read(join(copy!, 'Another name.pdf'))).toEqual(pages);
  expect(recognised).toEqual([0, 1]);

  // What an older version read is read once more.
  const [known] = readdirSync(scans!).map((name) => join(scans!, name));
  writeFileSync(known!, readFileSync(known!, 'utf8').replace(/,"sure":\[[^\]]*\]/g, ''));
  expect(await read(book!)).toEqual(pages);
  expect(recognised).toEqual([0, 1, 0, 1]);
});

test('a page whose letters are only shapes is read from its picture', async () => {
  // As browsers print small capitals: the font has no letter for them.
  const font = '/BaseFont/Helvetica';
  const pdf = aPdf([{ lines: ['Brine aaaa', 'Salt aaaa', 'Bell aaaa', ...TEXTS[0]!] }])
    .toString('latin1')
    .replace(font, `${font}/Encoding<</Differences[97/uniE051]>>`);
  const path = join(testFolder(), 'Printed.pdf');
  writeFileSync(path, pdf, 'latin1');
  const recognised: number[] = [];
  const onPage = (done: number, _: number, isScan: boolean) =>
    void (isScan && recognised.push(done));
  await pdfPages(path, { scans: join(testFolder(), 'scans'), onPage });
  expect(recognised).toEqual([0, 1]);
});

test('single digits far apart in a table are read', async () => {
  const row = (cells: string) =>
    `${cells.split(' ').join(') Tj 60 0 Td (')}) Tj ${-60 * (cells.split(' ').length - 1)} 0 Td (`;
  const rows = ['Score 24 9 15 5 14 8', 'Mod +7 -1 +2 -3 +2 -1'];
  const lines = [...TEXTS[0]!, row('. STR DEX CON INT WIS CHA'), ...rows.map(row), ...TEXTS[1]!];
  const [picture] = await picturesOf(aPdf([{ lines }]), { turned: 0.7, blurred: 0.6 });
  const folder = testFolder();
  writeFileSync(join(folder, 'Book.pdf'), aPdf([{ lines: [], picture }]));
  const [text] = await pdfPages(join(folder, 'Book.pdf'), { scans: join(folder, 'scans') });
  for (const row of rows) expect(text).toContain(row);
});

test('names in small capitals and in white on a dark bar are read, and the recogniser tells how sure it is', async () => {
  const small = (word: string) => `${word[0]}) Tj /F1 9.5 Tf (${word.slice(1)}) Tj /F1 12 Tf (`;
  const bar =
    ') Tj ET 0.25 g 66 617 400 19 re f 1 g BT /F1 12 Tf 72 622 Td (Ferry Ghoul) Tj ET 0 g ';
  const lines = [
    ...TEXTS[0]!,
    '',
    `${small('WIDOW')} ${small('CANDLE')}`,
    ...TEXTS[1]!,
    `${bar}BT /F1 12 Tf 14 TL 72 594 Td (It owes them a bell.`,
  ];
  const [picture] = await picturesOf(aPdf([{ lines }]), { turned: 0.4, blurred: 0.5 });
  const folder = testFolder();
  const [scans, path] = [join(folder, 'scans'), join(folder, 'Book.pdf')];
  writeFileSync(path, aPdf([{ lines: [], picture }]));
  const [text] = await pdfPages(path, { scans });
  expect(text).toMatch(/WIDOW CANDLE.*Ferry Ghoul.*bell\.$/s);
  const known = JSON.parse(readFileSync(join(scans, readdirSync(scans)[0]!), 'utf8'));
  for (const { sure } of known.lines) expect(Math.min(...sure)).toBeGreaterThan(70);
});

test('a page that hardly lies askew is laid straight, also where its columns begin at other heights', async () => {
  const picture = createCanvas(2480, 1600);
  const context = picture.getContext('2d');
  context.fillStyle = '#fff';
  context.fillRect(0, 0, 2480, 1600);
  context.fillStyle = '#000';
  context.rotate((0.4 * Math.PI) / 180);
  for (const [column, from] of [100, 113, 106, 119].entries()) {
    for (let y = from; y < 1400; y += 29) context.fillRect(100 + column * 580, y, 540, 13);
  }
  context.resetTransform();
  const { data } = (await cleanPicture(picture, 2.78))
    .getContext('2d')
    .getImageData(0, 0, 2480, 1600);
  const firstInk = (x: number) => {
    let y = 0;
    while (data[(y * 2480 + x) * 4]! > 128) y++;
    return y;
  };
  expect(Math.abs(firstInk(110) - firstInk(630))).toBeLessThan(2);
});

test('a job that is stopped keeps the pages it has, and the next reads only the others', async () => {
  const pictures = await picturesOf(
    aPdf([...TEXTS, ...TEXTS].map((lines, at) => ({ lines: [...lines, `So says page ${at}.`] }))),
  );
  const folder = testFolder();
  const [scans, path] = [join(folder, 'scans'), join(folder, 'Book.pdf')];
  writeFileSync(path, aPdf(pictures.map((picture) => ({ lines: [], picture }))));
  const known = () =>
    readdirSync(scans).flatMap((name) =>
      readFileSync(join(scans, name), 'utf8')
        .match(/"page":\d/g)!
        .toSorted(),
    );

  const job = unseenJob();
  const stopped = job.worker('rulebooks:readPdf', { path, scans });
  const isStopped = expect(stopped).rejects.toThrow('abort');
  await expect.poll(known).not.toEqual([]);
  job.stop();
  await isStopped;
  const before = known();
  expect(before.length).toBeGreaterThan(0);

  const pages = await unseenJob().worker('rulebooks:readPdf', { path, scans });
  expect(pages.map(({ text }) => text.at(-2))).toEqual(['0', '1', '2', '3']);
  expect(known()).toEqual([1, 2, 3, 4].map((page) => `"page":${page}`));
});

test('running heads go, wherever the page lay on the glass', () => {
  const line = (text: string, y: number, size: number) => ({ text, left: 50, right: 250, y, size });
  const scans = [0, 2.3, -1.8, 0.9, 3.1].map((moved, at) => ({
    width: 600,
    height: 800,
    scan: {
      page: at + 1,
      isUnclear: false,
      lines: [
        line(`Tides of Ilmar ${at}`, 30 + moved, 7 + moved / 10),
        line(`Bell ${'abcde'[at]}`, 80 + moved, 14 + moved / 9),
        line('It rings at noon,', 100 + moved, 10 - moved / 9),
        line('and at low tide.', 112 + moved, 10 + moved / 9),
      ],
    },
  }));
  const pages = withoutRunningHeads(scannedLines(scans));
  expect(pages.map(({ lines, width }) => pageText(lines, width))).toEqual(
    [...'abcde'].map((bell) => `Bell ${bell}\n\nIt rings at noon,\nand at low tide.`),
  );
});

test('a table that was read column by column has its rows again, beside another column', () => {
  const line = (text: string, left: number, y: number, width = 200) => ({
    text,
    left,
    right: left + width,
    y,
    size: 10,
  });
  const column = (left: number, word: string) =>
    [100, 112, 124, 136].map((y) => line(`${word} tides to the bell`, left, y));
  const table = [
    line('Str 18', 50, 160, 30),
    line('Int 5', 50, 172, 30),
    line('Dex 8', 130, 160.6, 30),
    line('Wis 12', 130, 171.5, 30),
  ];
  const lines = [...column(50, 'Left'), ...column(320, 'Right'), ...table];
  const scan = { page: 1, isUnclear: false, lines };
  const [page] = scannedLines([{ scan, width: 600, height: 800 }]);
  expect(pageText(page!.lines, 600)).toMatch(/^Left[^R]*Str 18 Dex 8\nInt 5 Wis 12\s+Right/);
});

test('dirt between two columns bridges them not, and a text at the height of headings is none', () => {
  const line = (text: string, left: number, y: number, size = 10, width = 230) => ({
    text,
    left,
    right: left + width,
    y,
    size,
  });
  const column = (left: number, word: string) =>
    [124, 136, 148, 160].map((y) => line(`${word} tides to the bell`, left, y));
  const dirty = line('. Salt to the bell', 293, 142, 10, 257);
  const right = column(320, 'Right').filter(({ y }) => y !== 136 && y !== 148);
  const top = line('Keen Smell. The bell smells salt.', 320, 80);
  const headings = [1, 2, 3].map((page) => ({
    page,
    isUnclear: false,
    lines: [line(`Bell ${page}`, 50, 80, 14), ...column(50, 'Left')],
  }));
  headings[0]!.lines.push(top, ...right, dirty);
  const pages = scannedLines(headings.map((scan) => ({ scan, width: 600, height: 800 })));
  const [first] = pages;
  expect(first!.lines.slice(1, 5).every(({ text }) => text.startsWith('Left'))).toBe(true);
  expect(first!.lines.find(({ text }) => text === top.text)?.size).toBe(10);
});

test('a stat block with two columns beside another text is read down one column and then the other', () => {
  const line = (text: string, left: number, y: number, width = 100) => ({
    text,
    left,
    right: left + width,
    y,
    size: 10,
    face: '',
    fonts: [],
  });
  const below = (left: number, y: number, ...texts: string[]) =>
    texts.map((text, at) => line(text, left, y + 12 * at));
  const block = (y: number, name: string) => [
    ...below(
      50,
      y,
      name,
      'Large giant, chaotic evil',
      'AC 11',
      'HP 68 (8d10 + 24)',
      'Speed 40 ft.',
    ),
    ...below(
      170,
      y - 4,
      'Senses Perception 11',
      'Languages Giant',
      'CR 3',
      'Actions',
      'Club. It hits.',
    ),
  ];
  const page = [
    ...[64, 76, 88].map((y) => line('The ferry went out at low tide and', 50, y, 220)),
    ...block(120, 'Ogre'),
    ...block(196, 'Troll'),
    line('Salt Bell', 50, 280, 60),
    line('It rings for whoever is under water', 50, 294, 220),
    ...below(320, 100, ...Array<string>(16).fill('Right')).map((one) => ({ ...one, right: 540 })),
  ];
  const own = unfolded(page, 600)
    .filter(({ text }) => text !== 'Right')
    .sort((a, b) => a.y - b.y)
    .map(({ text }) => text.split(' ')[0]);
  const whole = 'Large AC HP Speed Senses Languages CR Actions Club.';
  expect(own.join(' ')).toBe(`The The The Ogre ${whole} Troll ${whole} Salt It`);
});

test('two columns of two lines are columns, too', () => {
  const line = (text: string, left: number, y: number, width: number) => ({
    text,
    left,
    right: left + width,
    y,
    size: 10,
  });
  const lines = [
    line('On a success it takes half as much', 50, 80, 230),
    line('Using a spell slot of a higher level', 330, 80, 230),
    line('damage.', 50, 92, 40),
    line('adds one more die for each of them.', 320, 92, 200),
  ];
  const scan = { page: 1, isUnclear: false, lines };
  const [page] = scannedLines([{ scan, width: 600, height: 800 }]);
  expect(pageText(page!.lines, 600)).toMatch(/half as much\s+damage\.\s+Using/);
});

test('a line of a name and a number is as large as it looks', () => {
  const line = (text: string, y: number, size: number) => ({ text, left: 50, right: 250, y, size });
  const lines = [
    line('It rings at noon, and at low tide.', 80, 10),
    line('Room Key 13', 100, 12.6),
    line('Hit: 9 (2d8) damage', 112, 12.6),
  ];
  const [page] = scannedLines([
    { scan: { page: 1, isUnclear: false, lines }, width: 600, height: 800 },
  ]);
  expect(page!.lines.map(({ size }) => Math.round(size))).toEqual([10, 13, 10]);
});

test('a table of scores is found below the speed, however badly it was read', () => {
  const line = (text: string, y: number) => ({ text, left: 50, right: 250, y, size: 9 });
  const misread = [line('MOD SAVE', 112), line('Ste 6 ori sDé RHilCon', 122), line('=0 #0%', 133)];
  const lines = [
    line('Speed 30 ft., Swim 30 ft.', 100),
    ...misread,
    line('Skills Survival +2', 148),
  ];
  expect(findTables(lines, 600).map((table) => [...table.lines])).toEqual([misread]);
  const wrapped = [
    line('Speed 30 ft., Swim', 100),
    line('30 ft.', 112),
    line('Skills Stealth +2', 124),
  ];
  expect(findTables(wrapped, 600)).toEqual([]);
});

test('what stands in two columns is no line, and a stain is none either', () => {
  const word = (text: string, left: number, sure = 95) =>
    `<span class='ocrx_word' id='w' title='bbox ${left} 80 ${left + 80} 100; x_wconf ${sure}'>${text}</span>`;
  const row = (...words: string[]) =>
    `<span class='ocr_line' id='l' title="bbox 100 80 900 100; baseline 0 -4; x_size 20">${words.join('\n')}\n</span>`;
  const hocr =
    row(word('Salt', 100), word('&amp;', 190), word('bone', 600)) + row(word('wa', 90, 12));
  expect(linesOfHocr(hocr, 600, 2).lines).toMatchObject([
    { text: 'Salt &', left: 50, right: 135, y: 48, size: 10 },
    { text: 'bone', left: 300 },
  ]);
});
