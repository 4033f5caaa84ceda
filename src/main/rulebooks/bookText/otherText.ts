import { isOver } from './creatureLines';
import { type BookLine, NEW_PARAGRAPH } from './lines';
import { HIGHER, isName, labelled, sectionOf } from './words';

/** "d6 Effect", "1d100 What Lies There": the head of a table to roll on. */
const TABLE_HEAD = /^1?d(4|6|8|10|12|20|100)\b/;
/** A line of a text has so many letters, and a row of a table usually fewer. */
const LONG_LINE = 35;

/** What is longer is no title. */
export const LONGEST_TITLE = 90;

/** Whether a text has announced a table that may have a title of its own. */
const TELLS_TABLE = /\btables?\b|\brolls? (?:on|a d|1?d\d)/i;

/**
 * Whether something else begins in the middle of an entry, although no heading says so: a box with its title, a
 * table of rumours, or a person whose name is set apart. `told` is the entry's text so far, line by line.
 */
export function beginsOtherText(
  lines: readonly BookLine[],
  at: number,
  told: readonly string[],
): boolean {
  const { text, lead, gap } = lines[at]!;
  const next = lines.slice(at + 1, at + 4).find((line) => line.text)?.text ?? '';
  const isNew =
    gap > NEW_PARAGRAPH ||
    lines[at]!.opens ||
    lead === text ||
    (lead !== '' && endsParagraph(lines, at - 1));
  if (!(isNew || TABLE_HEAD.test(next)) || labelled(text) || sectionOf(text) || HIGHER.test(text))
    return false;
  const hasTable = endsWithTable(told);
  if (!hasTable && !isOver(told.at(-1)!)) return false;
  if (PERSON.test(text) || CREDIT.test(text)) return true;
  if (lead && lead !== text) return isPerson(lead, text);
  // A paragraph in italics, to be read aloud.
  const before = lines.slice(Math.max(0, at - 5), at).findLast((line) => line.text);
  if (lead && text.length > LONGEST_TITLE) return before?.lead !== before?.text;
  if (isAlone(lines, at) && !TABLE_HEAD.test(next)) return true;
  if (!isTitle(text)) return false;
  if (TABLE_HEAD.test(next)) return hasTable || !TELLS_TABLE.test(told.join(' '));
  // A table without dice: its title and its head are both set in bold letters.
  if (lead && isBold(lines, at + 1)) return true;
  return next.length >= LONG_LINE && /^["“]?\p{Lu}/u.test(next);
}

/** So far below the text, in tenths of a line, there is room for a picture. */
const PICTURE_GAP = 30;

/** "Market day in Hagstone" stands below a picture. */
const isAlone = (lines: readonly BookLine[], at: number): boolean =>
  lines[at]!.gap > PICTURE_GAP &&
  !lines[at + 1]?.text &&
  lines[at]!.text.length <= LONGEST_TITLE &&
  /^\p{Lu}[\p{L}'’ ,-]+ [\p{L}'’-]+$/u.test(lines[at]!.text);

function isBold(lines: readonly BookLine[], from: number): boolean {
  const next = lines.slice(from, from + 2).find(({ text }) => text);
  return next !== undefined && next.lead === next.text && !/[.:]$/.test(next.text);
}

/** A sentence ends in a line that had room for the next word. */
export function endsParagraph(lines: readonly BookLine[], at: number): boolean {
  const { text } = lines[at]!;
  if (!/[.!?]["'”»)]?$/.test(text)) return false;
  const around = lines.slice(Math.max(0, at - 4), at + 5).filter(({ isJoined }) => !isJoined);
  const widest = Math.max(...around.map((one) => one.text.length));
  const [word = ''] = (lines[at + 1]?.text ?? '').split(' ');
  return text.length + 1 + word.length < 0.95 * widest;
}

/** What the next paragraph about a spell or an item speaks of in its first sentence. */
const OF_ENTRY =
  /\b(?:you|your|its?|this|these|they|spells?|creatures?|targets?|attacks?|damage|effects?|magic(?:al)?|actions?|sav(?:e|ing)|checks?|feet|foot|charges?|wearer|wielder|bearer|holder|users?|objects?|dawn|rolls?|bonus|hours?|minutes?|rounds?|turns?|attuned|legend|curse[ds]?)\b|\d|[:;]$/i;

/** Whether the last paragraph below a spell or an item tells of something else, though nothing sets it apart. */
export function endsWithStory(lines: readonly BookLine[], name: string): boolean {
  const texts = lines.filter(({ text }) => text);
  const from = texts.findLastIndex(({ opens }) => opens);
  const [line, before] = [texts[from], texts[from - 1]];
  if (!line || !before || !/[.!?]["'”]?$/.test(before.text) || line.lead) return false;
  const paragraph = texts
    .slice(from)
    .map(({ text }) => text)
    .join(' ');
  const [sentence = ''] = paragraph.split(/(?<=[.!?]) /, 1);
  const words = name.toLowerCase().match(/\p{L}{4,}/gu) ?? [];
  const isNamed = words.some((word) => sentence.toLowerCase().includes(word.replace(/s$/, '')));
  return (
    paragraph.length > LONG_LINE && !isNamed && !OF_ENTRY.test(sentence) && !HIGHER.test(sentence)
  );
}

/** "Tamsin Rook (chaotic good elf)", "Old Benneck (LN human)" */
const PERSON = /^(?:\p{Lu}[\p{L}'’-]+ ){1,3}\((?:(?:lawful|neutral|chaotic) |[LNC][GNE] )/u;
const CREDIT = /^(?:Illustration|Illustrated|Art(?:work)?)(?: by|:) /;

/** "Gorm Halfhand hoards clocks in Cold Larder." with the name in bold letters. */
const isPerson = (lead: string, text: string): boolean =>
  isName(lead) &&
  /^\p{Lu}\S* .*\p{Lu}/u.test(lead) &&
  /^ (?:\(|\p{Ll})/u.test(text.slice(lead.length));

const SMALL =
  /^(?:of|the|and|or|to|in|a|an|on|with|from|by|for|at|it|near|under|below|beyond|behind|before|after|around|about|as|into|over|through|between)$/;

const isTitle = (text: string): boolean =>
  text.length <= 60 &&
  !TABLE_HEAD.test(text) &&
  /^\p{Lu}[\p{L}'’ ,&-]+[?!]?$/u.test(text) &&
  / \p{Lu}\S*$/u.test(text) &&
  text.split(' ').every((word) => /^\p{Lu}/u.test(word) || SMALL.test(word));

/** Whether a text ends with the last row of its table. */
export function endsWithTable(texts: readonly string[]): boolean {
  const head = texts.findLastIndex((text) => TABLE_HEAD.test(text));
  if (head < 0) return false;
  const sides = Number(TABLE_HEAD.exec(texts[head]!)![1]);
  const rows = texts
    .slice(head + 1)
    .map((text) => /^(\d{1,3})(?:\s?[-–—]\s?(\d{1,3}))?\s/.exec(text))
    .filter((row) => row !== null);
  const ends = rows.map(([, from, to]) => Number(to ?? from) || 100);
  return (
    Number(rows[0]?.[1]) === 1 &&
    ends.at(-1) === sides &&
    ends.every((end, row) => row === 0 || end > ends[row - 1]!)
  );
}
