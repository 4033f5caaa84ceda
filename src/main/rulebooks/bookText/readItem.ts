import { upperFirst } from '@shared/basics/upperFirst';
import type { PackItem } from '@shared/rulebooks/homebrewPack';
import { isFinished } from './creatureLines';
import type { BookLine } from './lines';
import { endsWithTable } from './otherText';
import { SCAN_PROBLEM } from './proof';
import { SCAN_FRAME } from './scannedNames';
import { hasScanMarks, hasStains } from './scannedNumbers';
import type { Unwrap } from './unwrap';
import { asName, doubtOfName } from './words';

interface ItemHead {
  category: string;
  rarity: string;
  /** "requires attunement by a wizard", or "". */
  attunement: string;
}

const ITEM_CATEGORY =
  /^(?:Armou?r|Weapon|Wondrous Item|Potion|Ring|Rod|Scroll|Staff|Wand|Ammunition|Shield|Instrument|Adventuring Gear)\b/i;
const RARITY =
  /^(?:(?:very rare|uncommon|common|rare|legendary|artifact)\b|rarity (?:varies|by\b)|varies\b|unique\b)/i;

/** Some books turn it round, or put it in brackets: "Rare wondrous item (requires attunement)". */
const RARITY_FIRST = /^(very rare|uncommon|common|rare|legendary|artifact)\s+(?=\p{L})/iu;

const RARITIES = 'very rare|uncommon|common|rare|legendary|artifact';
const BEFORE_RARITY = new RegExp(`\\s*[•·|/;:–—]\\s*(?=(?:${RARITIES})\\b)`, 'i');
const BEHIND_RARITY = new RegExp(`\\b(${RARITIES})\\s*[•·|/;:–—]\\s*(?=\\p{L})`, 'iu');

/** The bars of a table's row are blanks. */
const WITHOUT_COMMAS = new RegExp(
  `^(\\p{L}+(?: item)?(?: \\([^)]*\\))?) (${RARITIES})(?: (?=(?:requires )?attunement)|$)`,
  'iu',
);

/** "Ring | Rare | Attunement" as "Ring, Rare, requires attunement", and "Rare magic ring" as "Rare ring" */
const withCommas = (text: string): string =>
  text.length > 240
    ? text
    : text
        .replace(/^((?:[a-z]+ ){0,2})magic (?=[a-z])/i, '$1')
        .replace(WITHOUT_COMMAS, '$1, $2, ')
        .replace(/, $/, '')
        .replace(BEFORE_RARITY, ', ')
        .replace(BEHIND_RARITY, (_, rarity, at) => (at === 0 ? `${rarity} ` : `${rarity}, `))
        .replace(/, attunement\b/i, ', requires attunement');

/** "Weapon (any sword), rare (requires attunement by a paladin)" */
export function itemHead(printed: string): ItemHead | null {
  if (printed.length > 240) return null;
  const text = withCommas(printed);
  const [first, rarityFirst] = RARITY_FIRST.exec(text) ?? [];
  if (first && ITEM_CATEGORY.test(text.slice(first.length))) {
    const [category = ''] =
      /^[^(,]+(?:\((?!requires)[^)]*\))?/.exec(text.slice(first.length)) ?? [];
    const behind = text.slice(first.length + category.length).trim();
    return itemHead(`${category.trim()}, ${rarityFirst} ${behind}`);
  }
  const inBrackets = /^([^(,]+) \(([^()]+)\)$/.exec(text);
  if (inBrackets && RARITY.test(inBrackets[2]!))
    return itemHead(`${inBrackets[1]}, ${inBrackets[2]}`);
  if (!ITEM_CATEGORY.test(text)) return null;
  const comma = commaOutside(text);
  const behind = comma < 0 ? '' : text.slice(comma + 1).trim();
  if (!RARITY.test(behind)) return null;
  const found = /[,;]?\s*\(?\brequires attunement\b([^)]*)\)?/i.exec(behind);
  const rarity = (found ? behind.slice(0, found.index) : behind).trim();
  // A sentence that only begins like one.
  if (/[.!?]$/.test(behind) || rarity.length > 80) return null;
  return {
    category: text.slice(0, comma).trim(),
    rarity: rarity.replace(/[\s-]+$/, ''),
    attunement: found ? `requires attunement${found[1]!.trimEnd()}` : '',
  };
}

/** Whether a line can be the beginning of one. */
export const isItemHead = (text: string): boolean =>
  ITEM_CATEGORY.test(withCommas(text).replace(RARITY_FIRST, ''));

/** Whether the head of an entry goes on in the next line. */
export const isOpenHead = (text: string, next = ''): boolean =>
  /(?:,|\brequires)$/i.test(text) ||
  (/\battunement$/i.test(text) && /^by an? /.test(next)) ||
  /\battunement by an?$/i.test(text) ||
  text.lastIndexOf('(') > text.lastIndexOf(')');

/** The first comma that stands in no brackets. */
function commaOutside(text: string): number {
  let depth = 0;
  for (const [at, letter] of [...text].entries()) {
    if (letter === '(') depth++;
    if (letter === ')') depth--;
    if (letter === ',' && depth === 0) return at;
  }
  return -1;
}

export interface ReadItem {
  item: PackItem;
  problems: string[];
}

interface ItemText {
  name: string;
  isName: boolean;
  head: ItemHead;
  lines: readonly BookLine[];
  source: string;
  unwrap: Unwrap;
}

/** "RARE" as "Rare" */
const inSmall = (text: string): string =>
  /\p{Ll}/u.test(text) ? text : upperFirst(text.toLowerCase());

/** "d4 Effect", above a row that begins with 1. */
const TABLE_HEAD = /^1?d(?:4|6|8|10|12|20|100) \p{Lu}/u;

export function readItem({ name, isName, head, lines, source, unwrap }: ItemText): ReadItem {
  const texts = lines.flatMap(({ text }) => text || []);
  const description = unwrap(texts);
  const problems: string[] = isName ? [] : [doubtOfName(asName(name))];
  if (!description) problems.push('no description found');
  else if (!isFinished(description) && !endsWithTable(texts)) problems.push('its text breaks off');
  const isScan = lines.some(({ frame }) => frame === SCAN_FRAME);
  const hasNoNumbers = texts.some(
    (text, at) => TABLE_HEAD.test(text) && /^\p{Lu}\p{Ll}/u.test(texts[at + 1] ?? ''),
  );
  if (isScan && hasNoNumbers) problems.push('its table has lost its numbers');
  if (hasScanMarks(description) || (isScan && hasStains(description))) problems.push(SCAN_PROBLEM);
  if (isScan && /\((?![^()]*\))/.test(head.rarity)) problems.push(SCAN_PROBLEM);
  const item = {
    name: asName(name).slice(0, 120),
    source,
    summary: [head.rarity, head.category, head.attunement].filter(Boolean).map(inSmall).join(' · '),
    description: description.slice(0, 20_000),
  };
  return { item, problems };
}
