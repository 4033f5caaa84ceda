import { entryLines, gapsOfNames, hasGaps, mayEndWithStory } from './entryLines';
import { inUsualStyle } from './houseStyles';
import { type BookLine, type BookPart, NEW_PARAGRAPH, toLines } from './lines';
import { withFullStops } from './nameStops';
import { endsWithStory } from './otherText';
import { type ReadCreature, readCreature, SIZES } from './readCreature';
import { isItemHead, isOpenHead, itemHead, type ReadItem, readItem } from './readItem';
import {
  isCastingTime,
  isSpellField,
  isSpellHead,
  type ReadSpell,
  readSpell,
  spellHead,
} from './readSpell';
import { nameMender, SCAN_FRAME, UNSURE } from './scannedNames';
import { withTidyScores } from './scannedNumbers';
import { withScannedScores } from './scannedScores';
import { withScannedText } from './scannedText';
import { subjectOf } from './subjects';
import { type Unwrap, unwrapper } from './unwrap';
import { isHeadingName, isName, labelled } from './words';

interface Place {
  /** Of the part in which its name stands. */
  part: number;
  page: number | null;
  /** As it stands in the book. */
  text: string;
}

export type FoundCreature = ReadCreature & Place;
export type FoundSpell = ReadSpell & Place;
export type FoundItem = ReadItem & Place;

export interface BookTextRead {
  creatures: FoundCreature[];
  spells: FoundSpell[];
  items: FoundItem[];
  /** For each part, what belongs to none of them. */
  rest: string[];
}

/**
 * Finds the creatures, spells and magic items of a book by the shape in which they are printed, and reads
 * them. An entry without problems is read and checked. The same text always gives the same answer.
 */
export function readBookText(parts: readonly BookPart[], book: string): BookTextRead {
  const printed = inUsualStyle(
    toLines(parts.map((part) => ({ ...part, text: withTidyScores(part.text) }))),
  );
  const lines = withFullStops(withScannedScores(withScannedText(printed)));
  const unwrap = unwrapper(lines);
  const nameOf = nameMender(lines);
  const heads = findHeads(lines, unwrap);
  const taken = new Set<number>();
  const print = {
    frames: framesOfBlocks(lines, heads),
    hasGaps: blocksHaveGaps(lines, heads),
    ...gapsOfNames(lines),
  };
  const read: BookTextRead = { creatures: [], spells: [], items: [], rest: [] };
  for (const [at, head] of heads.entries()) {
    const { nameAt, restAt, bodyAt } = head;
    const first = head.name;
    const limit = endOfChapter(lines, head, heads[at + 1]?.nameAt ?? lines.length);
    const subject = subjectOf(first.text);
    const places = entryLines(lines, { kind: head.kind, from: bodyAt, limit, print, subject });
    // Its name alone stands below its picture.
    const isCaption = ({ text }: BookLine) =>
      head.kind === 'creature' &&
      text.length > 3 &&
      first.text.toLowerCase().startsWith(text.toLowerCase());
    const body = places.flatMap((place) => (isCaption(lines[place]!) ? [] : lines[place]!));
    const place: Place = {
      part: first.part,
      page: lines[bodyAt - 1]!.page,
      text: [lines[nameAt]!, ...lines.slice(restAt, bodyAt), ...body]
        .filter(({ isPageMark }) => !isPageMark)
        .map(({ text }) => text)
        .join('\n'),
    };
    const source = first.page ? `page ${first.page}` : parts[first.part]!.locator || book;
    const [ownName, rating] = ratedName(first.text);
    const mended = nameOf({ ...first, text: ownName }, place.text.slice(first.text.length));
    const name = mended.replace(UNSURE, '');
    const isItsName =
      !mended.endsWith(UNSURE) && (first.heading > 0 ? isHeadingName(name) : isName(name));
    const others = [
      ...(head.kind === 'creature' && mayEndWithStory(body)
        ? ['a story may stand behind its last action']
        : []),
      ...(head.kind !== 'creature' && body.some(({ text }) => itemHead(text) || spellHead(text))
        ? ['another entry stands in its text']
        : []),
      ...(head.kind !== 'creature' && endsWithStory(body, name)
        ? ['a story may stand behind its text']
        : []),
    ];
    const common = { name, isName: isItsName, lines: body, source, book, unwrap };
    if (head.kind === 'creature') {
      const [kind, besideKind] = ratedName(head.text);
      const beside = rating || besideKind;
      const hasOwn = !beside || body.some(({ text }) => labelled(text)?.label === 'cr');
      const own = hasOwn ? body : [{ ...first, text: beside }, ...body];
      const creature = readCreature({ ...common, lines: own, head: kind });
      if (!creature) continue;
      read.creatures.push({ ...withProblems(creature, others), ...place });
    } else if (head.kind === 'spell') {
      const spell = readSpell({ ...common, head: spellHead(head.text)! });
      read.spells.push({ ...withProblems(spell, others), ...place });
    } else {
      const item = readItem({ ...common, head: itemHead(head.text)! });
      read.items.push({ ...withProblems(item, others), ...place });
    }
    for (let line = head.titleAt; line < bodyAt; line++) {
      if (line <= nameAt || line >= restAt) taken.add(line);
    }
    for (const line of places) taken.add(line);
  }
  read.rest = restOf(parts, lines, taken);
  return read;
}

const withProblems = <Entry extends { problems: string[] }>(
  entry: Entry,
  others: readonly string[],
): Entry => ({ ...entry, problems: [...entry.problems, ...others] });

/** Some books print the rating beside the name: "Tide Witch CR 6" */
function ratedName(text: string): [name: string, rating: string] {
  const found = /^(.{3,}?)\s+((?:CR|Challenge(?: Rating)?) [\dO].{0,40})$/.exec(text);
  return found ? [found[1]!, found[2]!] : [text, ''];
}

/** Heads and tables may have letters of their own, too, but no sentences. */
const SENTENCE = /(?:\b\p{Ll}+ ){3}/u;

/** The letters that stat blocks are set in, and nothing else is. */
function framesOfBlocks(lines: readonly BookLine[], heads: readonly Head[]): Set<string> {
  const [all, told, inside, elsewhere] = [new Counts(), new Counts(), new Counts(), new Counts()];
  for (const { text, frame } of lines) {
    if (text) all.add(frame);
    if (SENTENCE.test(text)) told.add(frame);
  }
  const first = heads.find(({ kind }) => kind === 'creature')?.titleAt ?? 0;
  for (const { text, frame } of lines.slice(0, first)) if (text) elsewhere.add(frame);
  for (const [at, { kind, bodyAt: from }] of heads.entries()) {
    const limit = heads[at + 1]?.nameAt ?? lines.length;
    const counts = kind === 'creature' ? inside : elsewhere;
    for (const place of entryLines(lines, { kind, from, limit })) {
      const { text, frame } = lines[place]!;
      if (text) counts.add(frame);
    }
  }
  const isOwn = (frame: string) => {
    if (told.of(frame) > 0.9 * told.all) return false; // the whole book is
    const share = inside.of(frame) / all.of(frame);
    return share > 0.8 || (share > 0.5 && elsewhere.all > 40 && elsewhere.of(frame) < 3);
  };
  return new Set(inside.keys().filter(isOwn));
}

const blocksHaveGaps = (lines: readonly BookLine[], heads: readonly Head[]): boolean =>
  hasGaps(
    lines,
    heads.flatMap(({ kind, bodyAt: from }, at) =>
      kind === 'creature' ? [{ from, limit: heads[at + 1]?.nameAt ?? lines.length }] : [],
    ),
  );

class Counts {
  readonly #counts = new Map<string, number>();
  all = 0;

  add(key: string): void {
    this.#counts.set(key, this.of(key) + 1);
    this.all++;
  }

  of = (key: string): number => this.#counts.get(key) ?? 0;
  keys = (): string[] => [...this.#counts.keys()];
}

interface Head {
  kind: 'creature' | 'spell' | 'item';
  /** Where it begins: a title may say the name once more. */
  titleAt: number;
  nameAt: number;
  /** Where it goes on below its name: a story may stand between. */
  restAt: number;
  /** Its name, whole also where it takes two lines. */
  name: BookLine;
  /** The line below the name: "Small humanoid (goblin), neutral evil" */
  text: string;
  /** What stands below that. */
  bodyAt: number;
}

const TYPE_LINE = new RegExp(`^${SIZES}(?:\\s*(?:or|,|/)\\s*${SIZES})*\\s+[a-z]`, 'i');
const SCORE_ROW = /^(?:STR|Str(?:ength)?)\b[\s|:]*(?:DEX|Dex|[-+]?\d)/;
/** So many lines of text may a head have. */
const HEAD_LINES = 4;

function findHeads(lines: readonly BookLine[], unwrap: Unwrap): Head[] {
  const heads: Head[] = [];
  for (let at = 1; at < lines.length; at++) {
    const { text } = lines[at]!;
    if (!text || text.length > 300) continue;
    const found =
      creatureAt(lines, at, unwrap) ?? spellAt(lines, at, unwrap) ?? itemAt(lines, at, unwrap);
    if (!found) continue;
    const lastAt = textBefore(lines, at);
    const from = heads.at(-1)?.bodyAt ?? 0;
    if (lastAt < from) continue;
    const aboveStory =
      found.kind === 'creature' && !isNameLine(lines[lastAt]!)
        ? nameAboveStory(lines, from, lastAt)
        : null;
    const isWrapped = lastAt > from && isWrappedName(lines, lastAt);
    const nameAt = aboveStory ?? (isWrapped ? lastAt - 1 : lastAt);
    const own = lines[nameAt]!;
    const whole =
      aboveStory === null && nameAt < lastAt ? `${own.text} ${lines[lastAt]!.text}` : own.text;
    // No name begins with a small letter: a recogniser saw "l" for "I".
    const name = { ...own, text: own.frame === SCAN_FRAME ? whole.replace(/^l/, 'I') : whole };
    if (found.kind === 'item' && !isNameLine(name)) continue;
    const title = textBefore(lines, nameAt);
    const hasTitle = title >= from && lines[title]?.text === name.text;
    const restAt = aboveStory === null ? nameAt + 1 : at;
    heads.push({ ...found, name, nameAt, restAt, titleAt: hasTitle ? title : nameAt });
    at = found.bodyAt - 1;
  }
  return heads;
}

/** The parts of a stat block may stand apart, but not in two chapters. */
function endOfChapter(lines: readonly BookLine[], { name, bodyAt }: Head, next: number): number {
  const isChapter = ({ heading }: BookLine) => heading > 0 && heading < name.heading - 1;
  const end = lines.slice(bodyAt, next).findIndex(isChapter);
  return end < 0 ? next : bodyAt + end;
}

const isNameLine = ({ text, heading }: BookLine): boolean =>
  heading ? isHeadingName(text) : isName(text);

/** So many lines of a stat block say whom it is about. */
const TELLING_LINES = 60;

/** Where a creature's story stands between its name and its figures. */
function nameAboveStory(lines: readonly BookLine[], from: number, storyEnd: number): number | null {
  let at = storyEnd;
  while (at >= from && !lines[at]!.heading) at--;
  const name = lines[at];
  if (at < from || !name || !isHeadingName(name.text)) return null;
  const told = lines.slice(at + 1, storyEnd + TELLING_LINES).map(({ text }) => text);
  const isToldOf = (word: string) => told.some((text) => text.toLowerCase().includes(word));
  return name.text
    .toLowerCase()
    .match(/\p{L}{4,}/gu)
    ?.some(isToldOf)
    ? at
    : null;
}

/**
 * "Bowl of Commanding Water" above "Elementals": both are set in letters of their own, close together, and apart
 * from what stands before them.
 */
function isWrappedName(lines: readonly BookLine[], at: number): boolean {
  const [before, first, last] = [lines[at - 2], lines[at - 1]!, lines[at]!];
  return (
    last.gap > 0 &&
    last.gap <= NEW_PARAGRAPH &&
    first.gap > NEW_PARAGRAPH &&
    first.frame === last.frame &&
    first.heading === last.heading &&
    /^[^\p{Ll}]/u.test(first.text) &&
    (!before?.text || before.frame !== first.frame) &&
    isName(`${first.text} ${last.text}`)
  );
}

type FoundHead = Pick<Head, 'kind' | 'text' | 'bodyAt'>;

function creatureAt(lines: readonly BookLine[], at: number, unwrap: Unwrap): FoundHead | null {
  if (!TYPE_LINE.test(lines[at]!.text)) return null;
  const next = textsFrom(lines, at, HEAD_LINES + 1, true);
  // A scanner may have lost the armor class.
  const ac = next.findIndex(
    ({ text }) => labelled(text)?.label === 'ac' || /^(?:HP|Hit Points)\W+\d+ ?\(\d+d\d/.test(text),
  );
  if (ac < 1 || next.slice(1, ac).some(({ text }) => TYPE_LINE.test(text))) return null;
  // Other labels may stand above it, or the scores.
  const label = next.findIndex(
    ({ text }, place) => place > 0 && (labelled(text) !== null || SCORE_ROW.test(text)),
  );
  const text = unwrap(next.slice(0, label).map((line) => line.text));
  return text.includes(',') || ac === 1
    ? { kind: 'creature', text, bodyAt: next[label]!.at }
    : null;
}

const MOST_FIELD_LINES = 6;

function spellAt(lines: readonly BookLine[], at: number, unwrap: Unwrap): FoundHead | null {
  if (!isSpellHead(lines[at]!.text)) return null;
  const next = textsFrom(lines, at, HEAD_LINES + MOST_FIELD_LINES);
  const time = next.findIndex(({ text }) => isSpellField(text));
  const fields = next.slice(time, time + MOST_FIELD_LINES);
  if (time < 1 || time >= HEAD_LINES || !fields.some(({ text }) => isCastingTime(text)))
    return null;
  const text = unwrap(next.slice(0, time).map((line) => line.text));
  return spellHead(text) ? { kind: 'spell', text, bodyAt: next[time]!.at } : null;
}

function itemAt(lines: readonly BookLine[], at: number, unwrap: Unwrap): FoundHead | null {
  if (!isItemHead(lines[at]!.text)) return null;
  const next = textsFrom(lines, at, 3);
  let text = '';
  for (const [count, line] of next.entries()) {
    text = unwrap([text, line.text]);
    if (isOpenHead(text, next[count + 1]?.text)) continue;
    return itemHead(text) ? { kind: 'item', text, bodyAt: next[count]!.at + 1 } : null;
  }
  return null;
}

function textsFrom(lines: readonly BookLine[], from: number, count: number, skipsHeadings = false) {
  const texts: { text: string; at: number }[] = [];
  for (let at = from; at < lines.length && texts.length < count; at++) {
    const { text, heading } = lines[at]!;
    if (text && !(skipsHeadings && heading)) texts.push({ text, at });
  }
  return texts;
}

function textBefore(lines: readonly BookLine[], from: number): number {
  let at = from - 1;
  while (at >= 0 && !lines[at]!.text) at--;
  return at;
}

function restOf(
  parts: readonly BookPart[],
  lines: readonly BookLine[],
  taken: ReadonlySet<number>,
) {
  const rest: string[][] = parts.map(() => []);
  lines.forEach(({ text, heading, part }, at) => {
    if (text && !taken.has(at)) rest[part]!.push(heading ? `# ${text}` : text);
  });
  return rest.map((texts) => texts.join('\n'));
}

const RULE_WORDS =
  /\b\d{1,3}d\d{1,3}\b|\bDC\s?\d+|saving throw|spell slot|\blevel \d+|proficiency|hit points?|armor class|bonus action|\badvantage\b|\bfeat\b|\bsubclass\b|\bcantrips?\b|attack roll|\b\d{1,2}(?:st|nd|rd|th) level\b|ability score/gi;

/** Whether a text is about the rules of the game, and not only a story. */
export function hasRules(text: string): boolean {
  const count = text.match(RULE_WORDS)?.length ?? 0;
  return count >= 4 && count >= text.length / 1500;
}
