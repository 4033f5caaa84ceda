import { formatModifier } from '@shared/basics/numbers';
import { ABILITY_KEYS, abilityModifier } from '@shared/store/statBlock';
import type { BookLine } from './lines';
import { SCAN_FRAME } from './scannedNames';
import { labelled } from './words';

/*
 * Of all that is printed, a recogniser reads the small numbers in the table of scores worst: "1nu(0)" for "11 (+0)".
 * But few things can stand there, for a score has only one modifier. What is nearest to the letters is taken, when
 * nothing else is nearly as near.
 */

const NAMES = ABILITY_KEYS.map((key) => key[0]!.toUpperCase() + key.slice(1));
const SCORES = Array.from({ length: 30 }, (_, at) => at + 1);

interface Cell {
  score: number;
  text: string;
}

/** Reads the rows of scores in what was recognised, and writes them as they were printed. */
export function withScannedScores(lines: BookLine[]): BookLine[] {
  if (!lines.some(({ frame }) => frame === SCAN_FRAME)) return lines;
  const read = [...lines];
  const put = (at: number, text: string) => {
    read[at] = { ...lines[at]!, text, heading: 0, lead: '' };
  };
  let isRead = -1;
  for (const [at, { text, frame }] of lines.entries()) {
    if (frame !== SCAN_FRAME || at <= isRead) continue;
    if (isOlderHead(text)) {
      const inRows = rowsBelow(lines, at);
      if (inRows) {
        put(at, text.slice(0, text.search(OLDER_HEAD)).trim());
        for (const place of inRows.places) put(place, '');
        put(inRows.places[0]!, inRows.text);
        isRead = inRows.places.at(-1)!;
        continue;
      }
      const row = nextText(lines, at);
      const told = row ? rowOf(lines[row]!.text, NAMES.map(olderCells)) : null;
      if (row === null || told === null) continue;
      // The speed may have got into the same line.
      put(at, text.slice(0, text.search(OLDER_HEAD)).trim());
      put(row, told);
    } else if (NAMED_ROW.test(text)) {
      // "STR 23 (+6) DEX 12 (+1)…" goes on in the next line.
      const next = /\bCHA\b/i.test(text) ? null : nextText(lines, at);
      const whole = next === null ? text : `${text} ${lines[next]!.text}`;
      const told = rowOf(whole, NAMES.map(namedCells));
      if (told === null) continue;
      put(at, told);
      if (next !== null) put(next, '');
    } else if (NEWER_ROW.test(text)) {
      const bonuses = bonusesBelow(lines, at);
      const cells = NAMES.map((name) => newerCells(name, bonuses));
      // Its head, "MOD SAVE", may be missing.
      const first = NEWER_HEAD.test(text) ? nextText(lines, at) : at;
      if (first !== null && NEWER_HEAD.test(lines[first]!.text)) continue;
      const second = first && nextText(lines, first);
      const [one, two] = [
        first ? rowOf(lines[first]!.text, cells.slice(0, 3)) : null,
        second ? rowOf(lines[second]!.text, cells.slice(3)) : null,
      ];
      isRead = second ?? at;
      if (first && one !== null) put(first, one);
      if (second && two !== null) put(second, two);
    }
  }
  return read;
}

const OLDER_HEAD = /\W{0,3}\bSTR\W{1,5}DEX\b/i;
const isOlderHead = (text: string): boolean => OLDER_HEAD.test(text) && !/\d\s*\(/.test(text);
const NEWER_HEAD = /^\W*MOD\W+SAVE\b/i;
const NEWER_ROW = /^\W*(?:MOD\W+SAVE\b|Str\W+\d{1,2}[^\w(]+\d.*\bDex\b)/i;
const NAMED_ROW = /^\W*STR\W+\d{1,2}\s*\(/i;

/** Scores, modifiers and perhaps saves in rows of their own below six names, column by column. */
function rowsBelow(lines: readonly BookLine[], head: number) {
  const places: number[] = [];
  const rows: string[][] = [];
  for (let at = nextText(lines, head); at !== null && rows.length < 3; at = nextText(lines, at)) {
    const cells = lines[at]!.text.replace(/^(?:Score|Mod|Save)\b\W?/i, '')
      .trim()
      .split(/\s+/);
    const isRow = cells.length === 6 && cells.every((cell) => cell.length < 5 && !/\(/.test(cell));
    if (!isRow || labelled(lines[at]!.text)) break;
    places.push(at);
    rows.push(cells);
  }
  const [scores, modifiers, saves] = rows;
  if (!scores || (modifiers ?? []).filter((cell) => /^[-+=—–]/.test(cell)).length < 3) return null;
  const bonuses = bonusesBelow(lines, head);
  const cells = scores.map((score, at) =>
    columnOf(score, modifiers![at]!, saves?.[at] ?? null, bonuses),
  );
  const text = cells.flatMap((cell, at) => (cell ? [`${NAMES[at]!.toUpperCase()} ${cell}`] : []));
  return { places, text: text.join(' ') };
}

/** Any other score must be so much farther from what a column says. */
const OTHER_SCORE = 0.6;

/** "17 +3 +5" for "17", "Hl" and "+5"; null where two scores are alike, and without a save that can't be told. */
function columnOf(
  score: string,
  modifier: string,
  save: string | null,
  bonuses: readonly number[],
): string | null {
  const costOf = (printed: string, wanted: string) =>
    new RowReader(printed)
      .costs([0, ...new Array<number>(printed.length).fill(Infinity)], wanted)
      .at(-1)!;
  const ways = SCORES.map((n) => {
    const own = abilityModifier(n);
    const saveCosts =
      save === null ? [0] : bonuses.map((pb) => costOf(save, formatModifier(own + pb)));
    const cost =
      costOf(score, String(n)) + costOf(modifier, formatModifier(own)) + Math.min(...saveCosts);
    return { n, cost };
  }).sort((a, b) => a.cost - b.cost);
  const [best, next] = ways as [(typeof ways)[0], (typeof ways)[0]];
  const own = abilityModifier(best.n);
  const margin = abilityModifier(next.n) === own ? CLEARLY : OTHER_SCORE;
  if (next.cost < best.cost + margin) return null;
  if (save === null) return `${best.n} ${formatModifier(own)}`;
  // What looks the same is the same.
  const seen = save === modifier ? formatModifier(own) : save.replace(/^[=—–]/, '-');
  const digits = /[1-9]\d?/.exec(seen)?.[0];
  const isIt = (one: string) =>
    /^[+-]\d/.test(seen) ? one === seen.replace(/\D+$/, '') : one.slice(1) === digits;
  const told = bonuses.map((pb) => formatModifier(own + pb)).filter(isIt);
  if (told.length !== 1) return `${best.n} ${formatModifier(own)}`;
  return [best.n, formatModifier(own), ...told].join(' ');
}

function nextText(lines: readonly BookLine[], from: number): number | null {
  for (let at = from + 1; at < from + 5; at++) if (lines[at]?.text) return at;
  return null;
}

/** "PB +3" in the line of the rating; every other one where it can't be read. */
function bonusesBelow(lines: readonly BookLine[], from: number): number[] {
  for (const { text } of lines.slice(from, from + 25)) {
    const bonus = /\bPB \+(\d)\)/.exec(text)?.[1];
    if (bonus) return [0, Number(bonus)];
  }
  return [0, 2, 3, 4, 5, 6, 7, 8, 9];
}

const olderCells = (): Cell[] =>
  SCORES.map((score) => ({ score, text: `${score}(${formatModifier(abilityModifier(score))})` }));

const namedCells = (name: string): Cell[] =>
  olderCells().map(({ score, text }) => ({ score, text: name.toUpperCase() + text }));

const newerCells = (name: string, bonuses: readonly number[]): Cell[] =>
  SCORES.flatMap((score) => {
    const modifier = abilityModifier(score);
    return bonuses.map((bonus) => ({
      score,
      text: `${name}${score}${formatModifier(modifier)}${formatModifier(modifier + bonus)}`,
    }));
  });

/** What differs more than this, in parts of its letters, is no row of scores. */
const MOST_WRONG = 0.35;
/** Of "60 3)" nobody knows what it was. */
const MOST_WRONG_IN_CELL = 1.6;
/** So much farther must anything else be. */
const CLEARLY = 0.39;

/** A row with a cell for each ability, without those that can't be told; null for what is none. */
function rowOf(printed: string, cells: readonly (readonly Cell[])[]): string | null {
  const row = printed.replace(/[\s."'‘’“”]/g, '').slice(0, 120);
  if (row.length < 6 || !/\d/.test(row)) return null;
  const texts = cells.map((choices) => choices.map(({ text }) => text));
  const before = costsOfCells(row, texts);
  const letters = texts.reduce((sum, [text]) => sum + text!.length, 0);
  if (before.at(-1)!.at(-1)! > MOST_WRONG * letters) return null;
  const behind = costsOfCells(
    reversed(row),
    texts.toReversed().map((choices) => choices.map(reversed)),
  );
  const reader = new RowReader(row);
  const told = cells.flatMap((choices, at) => {
    const rest = behind[cells.length - 1 - at]!.toReversed();
    const ways = choices.map((cell) => {
      const costs = reader.costs(before[at]!, cell.text);
      return { ...cell, cost: Math.min(...costs.map((cost, to) => cost + rest[to]!)) };
    });
    const none = Math.min(...before[at]!.map((cost, to) => cost + rest[to]!));
    const best = ways.reduce((a, b) => (b.cost < a.cost ? b : a));
    const isNear = ({ cost }: { cost: number }) => cost < best.cost + CLEARLY;
    const near = ways.filter(isNear);
    // Where nothing is left of it, "1 (-5)" would be the nearest.
    if (none <= best.cost || near.some(({ score }) => score !== best.score)) return [];
    if (reader.costOf(best.text, before[at]!, rest) > MOST_WRONG_IN_CELL) return [];
    // Its save may still be either of two.
    const own = near.length === 1 ? best.text : best.text.replace(/[+-]\d+$/, '');
    return [spaced(own, at, cells.length)];
  });
  return told.join(' ');
}

const reversed = (text: string): string => [...text].reverse().join('');

/** "12(+1)" as "STR 12 (+1)", "Str12+1+4" as "Str 12 +1 +4" */
const spaced = (text: string, at: number, count: number): string =>
  count === 6
    ? `${NAMES[at]!.toUpperCase()} ${text.replace(/^\p{L}+/u, '').replace('(', ' (')}`
    : text.replace(/^\p{L}+/u, '$& ').replace(/[+-]/g, ' $&');

/** What it costs at least to read a row up to each of its letters: before the first cell, behind it, and so on. */
function costsOfCells(row: string, cells: readonly (readonly string[])[]): number[][] {
  const reader = new RowReader(row);
  const all = [[0, ...new Array<number>(row.length).fill(Number.POSITIVE_INFINITY)]];
  for (const choices of cells) {
    const ends = choices.map((text) => reader.costs(all.at(-1)!, text));
    all.push(ends[0]!.map((_, at) => Math.min(...ends.map((costs) => costs[at]!))));
  }
  return all;
}

class RowReader {
  readonly #row: string;
  readonly #extra: readonly number[];
  readonly #taken = new Map<string, readonly number[]>();

  constructor(row: string) {
    this.#row = row;
    this.#extra = [...row].map((letter) => (/\d/.test(letter) ? 1 : 0.6));
  }

  /** Goes on with a text from wherever it costs least, and tells what each of its ends costs. */
  costs(from: readonly number[], text: string): number[] {
    let costs = [...from];
    for (let at = 1; at < costs.length; at++) {
      costs[at] = Math.min(costs[at]!, costs[at - 1]! + this.#extra[at - 1]!);
    }
    for (const wanted of text) {
      const gone = lost(wanted);
      const taken = this.#costsOf(wanted);
      const next = [costs[0]! + gone];
      for (let at = 1; at < costs.length; at++) {
        const instead = costs[at - 1]! + taken[at - 1]!;
        next.push(Math.min(costs[at]! + gone, next[at - 1]! + this.#extra[at - 1]!, instead));
      }
      costs = next;
    }
    return costs;
  }

  /** What a text costs alone, where it costs least with what stands before and behind it. */
  costOf(text: string, before: readonly number[], behind: readonly number[]): number {
    let best = { all: Number.POSITIVE_INFINITY, own: 0 };
    for (const [from, cost] of before.entries()) {
      const start = before.map((_, at) => (at === from ? 0 : Number.POSITIVE_INFINITY));
      for (const [to, own] of this.costs(start, text).entries()) {
        const all = cost + own + behind[to]!;
        if (all < best.all) best = { all, own };
      }
    }
    return best.own;
  }

  #costsOf(wanted: string): readonly number[] {
    const known = this.#taken.get(wanted) ?? [...this.#row].map((letter) => taken(letter, wanted));
    this.#taken.set(wanted, known);
    return known;
  }
}

/** What is narrow is lost first: a sign, or one of "11". */
const lost = (letter: string) => (/[02-9]/.test(letter) ? 0.8 : 0.4);

const ALIKE: Record<string, string> = {
  '0': 'oOQDé6',
  '1': 'lI|!i]t7nmu',
  '2': 'zZ',
  '3': '8B',
  '4': 'a',
  '5': 'sS$',
  '6': 'éG',
  '7': '1T',
  '8': '3B',
  '9': 'gq',
  '+': '#4t*H',
  '-': '=—–~_',
  '(': '[{C',
  ')': ']}DJ',
};

function taken(printed: string, wanted: string): number {
  if (printed === wanted) return 0;
  if (ALIKE[wanted]?.includes(printed)) return 0.5;
  return /\p{L}/u.test(wanted) && !/\d/.test(printed) ? 0.3 : 1;
}
