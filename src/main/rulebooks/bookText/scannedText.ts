import { isOver } from './creatureLines';
import { type BookLine, NEW_PARAGRAPH } from './lines';
import { sectionInOldLetters } from './oldLetters';
import { averageOf } from './proof';
import { isSpellField } from './readSpell';
import { HOLE } from './scannedHoles';
import { SCAN_FRAME } from './scannedNames';
import { withUsualWords } from './scannedWords';
import { labelled, sectionOf } from './words';

/** What a recogniser makes of letters and digits that look alike, where the words beside them tell. */
const MENDED: readonly [RegExp, string][] = [
  // Stains at the ends of a line.
  [/^-(?=\p{Lu}\p{Ll})/u, ''],
  // The large first letter of a name in small capitals.
  [/^([B-HJ-Z]) (?=\p{Lu}{3})/u, '$1'],
  [/^skills(?=:)/, 'Skills'],
  [/^senses(?=:)/, 'Senses'],
  [/(?<=\b\d) #(?= \d)/g, ' +'],
  [/\bDC-$/, 'DC'],
  // A name that is underlined.
  [/(?<=\p{L})_+(?=\p{L})/gu, ' '],
  [/(?<=\d )f[il1]\b/g, 'ft'],
  [/(?<=\d )f[ec][ec]t\b/g, 'feet'],
  [/(?<=^Speed .{0,60}ft\.) \d$/, ''],
  [/^l(?=l\p{Ll})/u, 'I'],
  [/^['"‘’“”.,;:|*_~°`/-]{1,2}\s+(?=[\p{L}\d])/u, ''],
  [/\s+[;:'"‘’|*_~°`/.,]$/u, ''],
  [/(?<=\p{Ll}\.) [^AI\d\s]$/u, ''],
  [/ ['"‘’“”](?=\((?:Costs|Recharge|\d\/))/gu, ' '],
  [/(?<=\b(?:feet|ft\.|minutes?|hours?|action|Touch|Self|Instantaneous)) \p{Ll}$/u, ''],
  [/^(Level \d)[.,;:'"‘’ ]+(?=\p{Lu})/u, '$1 '],
  [/(?<!['’])\b[sS](?=(?: ft\b| feet\b|-foot\b))/g, '5'],
  [/(?<=\blevel above )[sS]\b/g, '5'],
  [/\b[oO](?= hit\b)/g, '0'],
  [/\b1t\b/g, 'It'],
  [/\b1f\b/g, 'If'],
  [/\b01d\b/g, 'Old'],
  [/\bist(?=\.| level)/g, '1st'],
  [/(?<=\dd)é(?!\p{L})/gu, '6'],
  [/(?<=\s\+)l(?=[,\s])/g, '1'],
  [/^da(?= \p{Lu}\p{Ll}+$)/u, 'd4'],
  [/(?<=\bV, )§/, 'S'],
  [/\b1(?=it\b)/g, ''],
  [/(?<=\b\d{1,2}d)i(?=[02]\b)/g, '1'],
  // Old figures are as low as letters, or reach below them.
  [/(?<=\b(?:\d{1,2}d)?\d)o\b/g, '0'],
  [/\b[jJ][oO](?= ?ft\b)/g, '30'],
  [/(?<=\s\+)[sS](?= to hit\b|[,)]|$)/g, '5'],
  [/\b[sS]th\b/g, '5th'],
  [/(?<=\b\d{1,2}d)s(?=[468]\b)/g, ''],
  [/\b1(?=[ns] the\b)/g, 'I'],
  [/\b0(?=\p{Ll}{2})/gu, 'O'],
  [/\b[Il|]st(?=[- ]level\b)/g, '1st'],
  [/^\p{L}(?=\d(?:st|nd|rd|th)-level )/u, ''],
  [
    /^([\p{L} ]{4,30}(?:\([^)]*\))?)[;.] (?=(?:very rare|uncommon|common|rare|legendary)\b)/iu,
    '$1, ',
  ],
  [/(?<=\bdo )50(?=,)/g, 'so'],
  [/\bDC-(?=\d)/g, 'DC '],
  [/^dé\b|\bd[éG](?=[\s)+-]|$)/g, 'd6'],
  // The comma behind "ft."
  [
    /\bft(?:\.|,)? (?=(?:swim|fly|climb|burrow|passive|blindsight|darkvision|tremorsense|truesight)\b)/g,
    'ft., ',
  ],
  [/(?<=\p{L} )[—–=](?=\d)/gu, '-'],
];

/** A name on a line of its own, whose first letter looks the same in both sizes: "climb Out of Sight" */
const SMALL_FIRST = /^[cosuvwxz](?=\p{Ll}+(?: (?:\p{Lu}\p{Ll}+|of|the))* \p{Lu}\p{Ll}+$)/u;

const mended = (text: string): string =>
  withUsualWords(MENDED.reduce((all, [pattern, own]) => all.replace(pattern, own), text)).replace(
    SMALL_FIRST,
    (letter) => letter.toUpperCase(),
  );

/** A recogniser measures each line anew, so the lines of a paragraph stand a little nearer or farther. */
const withEvenGap = (line: BookLine): BookLine =>
  line.frame === SCAN_FRAME && !line.heading && line.gap === NEW_PARAGRAPH + 1
    ? { ...line, gap: NEW_PARAGRAPH, opens: false }
    : line;

/** Mends what was recognised, line by line. */
export function withScannedText(printed: BookLine[]): BookLine[] {
  if (!printed.some(({ frame }) => frame === SCAN_FRAME)) return printed;
  const lines = withLostSections(printed.map(withEvenGap));
  return lines.map((line, at) => {
    if (line.frame !== SCAN_FRAME || !line.text) return line;
    const own = mended(line.heading ? sectionInOldLetters(line.text) : line.text);
    const text = isStray(lines, at)
      ? ''
      : withHole(withStop(own, lines[at + 1]), nextText(lines, at));
    // Some letters look larger than they are.
    const isText = labelled(text) !== null || isSpellField(text) || /^\p{Ll}/u.test(text);
    return { ...line, text, heading: isText ? 0 : line.heading };
  });
}

/** So many tenths of a line below the last one begins another section. */
const SECTION_GAP = 25;
const REACTION =
  /^\p{Lu}[\p{L}' ]{2,40}(?: \([^)]*\))?\. (?:(?:When|If) .{3,60}\b(?:is hit|would be hit|misses|drops to 0|casts|takes damage|is targeted)\b|.{3,60}\badds \d to its AC\b)/u;
const LEGENDARY = /\b(?:has|can take) \d legendary actions\b/;

/** A heading can be lost as a whole. Its gap is left, and what stands below it says what it was. */
function withLostSections(lines: readonly BookLine[]): BookLine[] {
  let before = '';
  return lines.flatMap((line, at) => {
    const last = before;
    if (line.text) before = line.text;
    if (line.frame !== SCAN_FRAME || line.heading || sectionOf(last)) return [line];
    const text = `${line.text} ${lines[at + 1]?.text ?? ''}`;
    const lost = LEGENDARY.test(line.text)
      ? 'Legendary Actions'
      : line.gap >= SECTION_GAP && REACTION.test(text)
        ? 'Reactions'
        : '';
    return lost
      ? [
          { ...line, text: lost, lead: '', heading: 6 },
          { ...line, gap: 12 },
        ]
      : [line];
  });
}

/** A full stop looks like a comma: but the next line begins with the name of an action. */
const withStop = (text: string, next: BookLine | undefined): string =>
  next && next.gap > NEW_PARAGRAPH && /\p{Ll},$/u.test(text) && ACTION.test(next.text)
    ? `${text.slice(0, -1)}.`
    : text;

const nextText = (lines: readonly BookLine[], at: number): BookLine | undefined =>
  lines.slice(at + 1, at + 4).find(({ text }) => text);

/** A sentence stops above a gap where the next line, such as "0.", was overlooked. */
const withHole = (text: string, next: BookLine | undefined): string =>
  next && !next.heading && next.gap >= LOST_LINE && LONG.test(text) && ACTION.test(next.text)
    ? `${text} ${HOLE}`
    : text;

/** So many tenths of a line below the last one, a line is missing. */
const LOST_LINE = 19;
const LONG = /^.{40,}[\p{L},]$/u;

const ACTION = /^(?:\S )?\p{Lu}[^.,:]{2,60}\. \p{Lu}/u;

/** "[lustration by" whoever drew the picture above it. */
const CREDIT = /^\S{0,3}lustrat(?:ion|ed)(?: by|:) \P{P}{3,40}$/iu;

/** The number of a page or a stain, where no number is wanted, and who drew a picture. */
function isStray(lines: readonly BookLine[], at: number): boolean {
  if (CREDIT.test(lines[at]!.text)) return true;
  if (!/^\d{1,3}$/.test(lines[at]!.text) || isInTable(lines, at)) return false;
  const before = lines.slice(Math.max(0, at - 5), at).findLast(({ text }) => text);
  const next = lines.slice(at + 1, at + 6).find(({ text }) => text);
  return isOver(before?.text ?? '') || /^\p{Ll}/u.test(next?.text ?? '');
}

const isInTable = (lines: readonly BookLine[], at: number): boolean =>
  lines
    .slice(Math.max(0, at - 3), at + 4)
    .some(({ text }, place) => place !== Math.min(3, at) && /^d\d|^\d{1,3}$/.test(text));

const DICE =
  /\b(\d{1,3})\s?\(([\dilIoOsSzZaéG]{1,3}\s?[d4]?\s?[\dlIoOéGae]{0,3}(?:\s?[+-]?\s?[\dlIsSoO]{1,3})?)\)/g;
const SIZES = [4, 6, 8, 10, 12, 20];

/** "55 (10410)" as "55 (10d10)": the average tells which dice are meant, when only one kind looks like it. */
export const withScannedDice = (text: string): string =>
  text.replace(DICE, (whole, printed: string, dice: string) => {
    const seen = dice.replace(/\s/g, '');
    const average = Number(printed);
    if (/^\d+d\d+(?:[+-]\d+)?$/.test(seen) && isAverage(seen, average)) return whole;
    const found = SIZES.flatMap((size) =>
      Array.from({ length: 40 }, (_, at) => {
        const bonus = average - averageOf(at + 1, size);
        const roll = `${at + 1}d${size}${bonus ? `${bonus < 0 ? '-' : '+'}${Math.abs(bonus)}` : ''}`;
        const isUsual = Math.abs(bonus) <= 20 || bonus % (at + 1) === 0;
        return isUsual && looksLike(seen, roll) ? [roll] : [];
      }).flat(),
    );
    return found.length === 1 ? `${printed} (${found[0]!.replace(/[+-]/, ' $& ')})` : whole;
  });

function isAverage(roll: string, average: number): boolean {
  const [, count, size, bonus = '0'] = /^(\d+)d(\d+)([+-]\d+)?$/.exec(roll)!;
  return averageOf(Number(count), Number(size)) + Number(bonus) === average;
}

const ALIKE: Record<string, string> = {
  d: '4',
  '0': 'oO6',
  '1': 'ilI',
  '3': '8',
  '4': 'a',
  '5': 'sS',
  '6': 'éeG8',
  '8': '3',
  '2': 'zZ',
};

/** Whether each letter is the other's, or looks like it: "(ide)", "(10410)", "(810)", and "(3d)" where the last is lost. */
function looksLike(seen: string, roll: string): boolean {
  const letters = [...seen];
  // The small sign before a bonus may be lost.
  const whole = /[+-]/.test(seen) ? roll : roll.replace(/[+-]/, '');
  const wanted = seen.endsWith('d') ? whole.replace(/\d$/, '') : whole;
  return [wanted, wanted.replace('d', '')].some(
    (text) =>
      letters.length === text.length &&
      letters.every((letter, at) => text[at] === letter || ALIKE[text[at]!]?.includes(letter)),
  );
}

/** Tells the game master what was read as something else; answers with that. */
type Told = (from: string, to: string) => string;

/** "within 80 feet" as 30: so far reaches hardly anything in the game but a crossbow, and 3 and 8 look alike. */
export const withScannedDistances = (text: string, told: Told): string =>
  text.replace(
    /(?<=\b(?:within|additional|to|an?|is|range) )80(?= feet\b| ft\b|-foot\b|\/120\b)/g,
    (from) => told(from, '30'),
  );

/** "DC 28" as "DC 23" where only that fits an ability of the creature. */
export const withScannedDifficulties = (
  text: string,
  modifiers: readonly number[],
  pb: number,
  told: Told,
): string =>
  text.replace(
    /\bDC (\d{0,2})([38])(?= \p{Lu}\p{Ll}+ sav|,)/gu,
    (whole, tens: string, last: string) => {
      const fits = (n: string) => modifiers.includes(Number(tens + n) - 8 - pb);
      const other = last === '3' ? '8' : '3';
      return !fits(last) && fits(other) ? told(whole, `DC ${tens}${other}`) : whole;
    },
  );
