import { formatModifier } from '@shared/basics/numbers';
import { abilityModifier } from '@shared/store/statBlock';
import { HOLE } from './scannedHoles';

/*
 * What a scanner does to numbers, and how they are read in spite of it.
 */

const DIGITS: Record<string, string> = Object.fromEntries(
  ['1lI|!', '0oO', '5sS', '4a', '8B', '2zZ'].flatMap(([digit, ...letters]) =>
    letters.map((letter) => [letter, digit!]),
  ),
);

/** A number as it is printed, or as a scanner saw it: "15", "+3", "l5", "1,800". */
export const NUMBER = String.raw`[+-]?\s?[\dlI|!oOsSaBzZ'.,]{0,9}[\dlI|!oOsSaBzZ]`;

export interface ScannedNumber {
  /** NaN for what is no number. */
  n: number;
  /** Letters were read as digits. */
  isScan: boolean;
}

export function scannedNumber(token: string | undefined): ScannedNumber {
  const digits = (token ?? '')
    .replace(/\s/g, '')
    .replace(/^([+-]?)['.,]+/, '$1')
    .replace(/(\d),(?=\d{3}(?!\d))/g, '$1');
  const isScan = /[lI|!oOsSaBzZ'.]/.test(digits);
  const plain = digits.replace(/['.]/g, '').replace(/[lI|!oOsSaBzZ]/g, (one) => DIGITS[one]!);
  return { n: /^[+-]?\d+$/.test(plain) ? Number(plain) : Number.NaN, isScan };
}

/** For each printed digit, those that it may be a misreading of. */
const LOOKALIKES = ['8', '7', '', '8', '', '', '8', '1', '360', '8'];

/** The one number that fits and differs from `n` in a single digit that looks alike; null for none or several. */
export function oneDigitFix(n: number, fits: (n: number) => boolean): number | null {
  if (!Number.isInteger(n)) return null;
  const digits = String(Math.abs(n));
  const found = new Set<number>();
  for (const [at, digit] of [...digits].entries()) {
    for (const other of LOOKALIKES[Number(digit)]!) {
      const read = Number(digits.slice(0, at) + other + digits.slice(at + 1)) * (n < 0 ? -1 : 1);
      if (fits(read)) found.add(read);
    }
  }
  return found.size === 1 ? [...found][0]! : null;
}

const SCAN_MARKS = [
  /\b\d+[lIO]\b/,
  /\b[lI]\d+\b/,
  /\b[lI]?\d*d[lI]\d*\b/,
  /\b[lI]d\d+\b/,
  /\+\s?a\b/,
  /\+\.?[lI]\d/,
  /\b[lI]{2}\s\(\d/,
];

/** What is printed nowhere: signs of other languages, a single letter, dice with letters. */
const STAINS =
  /[¢€£§#~©®™]|(?<![\p{L}\d'’.-])[b-hj-np-zB-HJ-NP-Z](?![\p{L}\d'’.,-])|(?<=half )i |\dd\p{L}+\d/u;

/** Dice without their "d", and an attack whose name got into the sentence before. */
const BROKEN =
  /\d \((?:\d{2,}|\d+ ?[-+][-+\d ]+)\)|\. (?:\S{1,2} )?\p{Lu}[\p{L}' -]{2,30}(?:\.| -) (?:Melee|Ranged)\b[^.:]{0,20}\bAttack/iu;

/** Whether a recogniser saw letters that can't be there. */
export const hasStains = (text: string): boolean =>
  text.includes(HOLE) ||
  BROKEN.test(text) ||
  STAINS.test(text) ||
  /^\p{Lu}\p{Ll}+\. \p{Lu}/u.test(text) || // "Keen. Sight. The hound…"
  /\p{L}\)/u.test(text.replace(/\([^()]*\)/g, ''));

/** Whether letters stand for digits in a text. */
export const hasScanMarks = (text: string): boolean => SCAN_MARKS.some((mark) => mark.test(text));

const SCORE =
  /\b([sdciw][a-z]?[teonih][a-z]?[rxntsa])[a-hj-km-z]{0,2}\s*([\dlLiI\]]{1,2})(?=\s|$)/gi;
const ABILITIES =
  /^(?:s[a-z]?t[a-z]?r|d[a-z]?e[a-z]?x|c[a-z]?o[a-z]?n|i[a-z]?n[a-z]?t|w[a-z]?i[a-z]?s|c[a-z]?h[a-z]?a)$/i;
const NAMES: Record<string, string> = { s: 'Str', d: 'Dex', i: 'Int', w: 'Wis' };

/** Mends rows of ability scores: "Sltr 18 44 44 Dlex 14 42 42" as "Str 18 +4 +4 Dex 14 +2 +2". */
export const withTidyScores = (text: string): string =>
  /[a-z]{3}\s*[\dlLiI\]]|\d\s?\(/i.test(text)
    ? text
        .split('\n')
        .map((line) => withSigns(tidyLine(line)))
        .join('\n')
    : text;

/** Nothing but "2 (-4)" six times, with the marks of a line and what a scanner makes of signs. */
const PAIRS = /^(?:\[[fgp]\d+\]|[-\d\s()+#:=—.])+$/;
const PAIR = /(\d{1,2})\s?\(([^\s()]{1,4})(?:\)|(?=\s|$))/g;
/** "Int 2 -4 -4", with the marks of its cells. */
const TRIPLE =
  /\b(str|dex|con|int|wis|cha)((?:\s|\[f\d+\])+)(\d{1,2})((?:\s|\[f\d+\])+)([-+]?\d{1,2})((?:\s|\[f\d+\])+)([-+]?\d{1,2})(?=\s|$)/gi;

/** The small signs of modifiers are lost first, or a plus is seen as a four: the score says which it was. */
function withSigns(printed: string): string {
  if (printed.length > 300) return printed;
  const line = printed
    .replace(/^((?:\[\w+\]\s)*)(?:[1l]nt|mt|It)(?=[\s[\]\dfg]+[-+]?\d.*\bWis\b)/, '$1Int')
    .replace(/\bCRO(?= \()/, 'CR 0')
    .replace(/\bft,(?=.*\bft\.)/g, 'ft.,'); // of "30 ft., fly 60 ft."
  if (PAIRS.test(line)) {
    return line.replace(PAIR, (_, score, sign) => `${score} (${signed(Number(score), sign)})`);
  }
  return line.replace(TRIPLE, (_, name, a, score, b, modifier, c, save) => {
    const own = signed(Number(score), modifier);
    return `${name}${a}${score}${b}${own}${c}${signed(Number(score), save)}`;
  });
}

function signed(score: number, printed: string): string {
  const modifier = abilityModifier(score);
  const digits = printed.replace(/\D/g, '');
  const hasOtherSign = /^[-+]/.test(printed) && printed.startsWith('-') !== modifier < 0;
  const isIt = digits === String(Math.abs(modifier)) && !hasOtherSign;
  return isIt || digits === `4${modifier}` ? formatModifier(modifier) : printed;
}

function tidyLine(line: string): string {
  if (line.length > 300) return line;
  const scores = [...line.matchAll(SCORE)].filter(([, name]) => ABILITIES.test(name!));
  if (scores.length < 2) return line;
  return line
    .replace(SCORE, (whole, name: string, score: string) => {
      if (!ABILITIES.test(name)) return whole;
      const own = NAMES[name[0]!.toLowerCase()] ?? (/h/i.test(name.slice(1)) ? 'Cha' : 'Con');
      return `${own} ${score.replace(/[lI\]]/g, '1')}`;
    })
    .replace(/\+\]/g, '+1')
    .replace(/(?<=\s)\+?4(\d)(?=\s|$)/g, '+$1');
}
