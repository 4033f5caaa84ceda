import { isRecord } from '@shared/basics/isRecord';
import { ABILITY_NAMES } from '@shared/stats/statBlocks';
import { type Entry, entriesOf, listOf, recordOf, textOf, wordIn } from './values';

const ATTACKS = new Map([
  ['mw', 'Melee Weapon Attack:'],
  ['rw', 'Ranged Weapon Attack:'],
  ['mw,rw', 'Melee or Ranged Weapon Attack:'],
  ['ms', 'Melee Spell Attack:'],
  ['rs', 'Ranged Spell Attack:'],
  ['m', 'Melee Attack Roll:'],
  ['r', 'Ranged Attack Roll:'],
  ['m,r', 'Melee or Ranged Attack Roll:'],
]);

const ABILITIES = new Map(Object.entries(ABILITY_NAMES));

/** Tags that stand for words of their own, as stat blocks of the 2024 rules print them. */
const LABELS = new Map([
  ['m', 'Miss:'],
  ['hom', 'Hit or Miss:'],
  ['actSaveSuccess', 'Success:'],
  ['actSaveSuccessOrFail', 'Failure or Success:'],
  ['actTrigger', 'Trigger:'],
  ['actResponse', 'Response:'],
]);
/** Where a tag has the words that are shown. In most it's the third part; without that one, the first. */
const SHOWN_AT = new Map([
  ...['filter', 'book', 'adventure', 'link', '5etools', 'footnote', 'homebrew', 'area'].map(first),
  ...['tip', 'help', 'font', 'color', 'style', 'highlight', 'note'].map(first),
  ['dice', 1],
  ['damage', 1],
  ['d20', 1],
  ['deity', 3],
  ['card', 3],
  ['quickref', 4],
  ['classFeature', 5],
  ['subclassFeature', 7],
]);
function first(tag: string): [string, number] {
  return [tag, 0];
}

/** Of a save that is made again and again. */
const FAILURES = ['First', 'Second', 'Third'];

/** Tags stand in tags: "{@b {@dc 15}}". Deeper than this is no text any more. */
const MOST_LEVELS = 4;

/** "{@hit 5} to hit" as "+5 to hit", "{@spell fireball|phb|the fireball}" as "the fireball". */
export function untag(text: string): string {
  let told = text;
  for (let level = 0; level < MOST_LEVELS && told.includes('{@'); level++) {
    told = told.replace(/\{@(\w+)\s*([^{}]*)\}/g, (_, tag: string, body: string) => {
      const parts = body.split('|').map((part) => part.trim());
      return tagText(tag, parts[0]!, parts[SHOWN_AT.get(tag) ?? 2] ?? '');
    });
  }
  return told;
}

function tagText(tag: string, value: string, shown: string): string {
  switch (tag) {
    case 'dc':
      return `DC ${value}`;
    case 'hit':
      return /^[+-]/.test(value) ? value : `+${value}`;
    case 'h':
      return 'Hit: ';
    case 'atk':
    case 'atkr':
      return ATTACKS.get(value) ?? 'Attack:';
    case 'recharge':
      return value ? `(Recharge ${value}–6)` : '(Recharge 6)';
    case 'chance':
      return `${value} percent`;
    case 'actSave':
      return `${abilitiesOf(value.split(','))} Saving Throw:`;
    case 'actSaveFailBy':
      return `Failure by ${value} or More:`;
    case 'actSaveFail':
      return [FAILURES[Number(value) - 1], 'Failure:'].filter(Boolean).join(' ');
    default:
      return LABELS.get(tag) ?? (shown || value);
  }
}

/** Texts, lists, tables and named parts in each other, as paragraphs of light Markdown. */
export function entriesText(value: unknown): string {
  return listOf(value)
    .flatMap(paragraphsOf)
    .filter((paragraph) => paragraph.trim())
    .join('\n\n');
}

function paragraphsOf(value: unknown): string[] {
  if (typeof value === 'string') return [untag(value)];
  if (!isRecord(value)) return [];
  if (value.type === 'list') return listOf(value.items).map(listItem);
  if (value.type === 'table') return tableText(value);
  if (value.type === 'tableGroup') return entriesOf(value.tables).flatMap(tableText);
  if (value.type === 'inline') return [listOf(value.entries).flatMap(paragraphsOf).join('')];
  if (value.type === 'abilityDc') return [castingText(value, 'save DC', '8 + ')];
  if (value.type === 'abilityAttackMod') return [castingText(value, 'attack modifier', '')];
  const body = listOf(value.entries ?? value.entry ?? value.items).flatMap(paragraphsOf);
  const name = untag(textOf(value.name));
  if (!name) return body;
  const [first = '', ...others] = body.filter((paragraph) => paragraph.trim());
  return [`${lead(name)} ${first}`.trim(), ...others];
}

/** "Ki save DC = 8 + your proficiency bonus + your Wisdom modifier" */
function castingText({ name, attributes }: Entry, what: string, from: string): string {
  const abilities = abilitiesOf(listOf(attributes).map(textOf));
  return `**${untag(textOf(name))} ${what}** = ${from}your proficiency bonus + your ${abilities} modifier`;
}

const abilitiesOf = (keys: readonly string[]): string =>
  keys.map((key) => wordIn(ABILITIES, key.trim())).join(' or ');

function listItem(item: unknown): string {
  if (!isRecord(item) || !textOf(item.name)) return `• ${entriesText(item)}`;
  return `• ${lead(untag(textOf(item.name)))} ${entriesText(item.entry ?? item.entries)}`;
}

/** "**Sting.**"; many write "Skill Proficiencies:" themselves. */
const lead = (name: string): string => `**${/[.:!?]$/.test(name) ? name : `${name}.`}**`;

function tableText({ caption, colLabels, rows }: Entry): string[] {
  const lines = [
    listOf(colLabels).map((label) => untag(textOf(label))),
    ...listOf(rows).map((row) => listOf(isRecord(row) ? row.row : row).map(cellText)),
  ];
  const table = lines.map((cells) => `| ${cells.join(' | ')} |`).join('\n');
  return caption ? [`**${untag(textOf(caption))}**`, table] : [table];
}

function cellText(cell: unknown): string {
  if (!isRecord(cell)) return untag(textOf(cell));
  if (isRecord(cell.roll)) {
    const { exact, min, max } = cell.roll;
    return exact === undefined ? `${textOf(min)}–${textOf(max)}` : textOf(exact);
  }
  return entriesText(cell.entry ?? cell.entries ?? cell).replaceAll(/[\r\n]+/g, ' ');
}

/** "30 ft., fly 60 ft. (hover)" */
export function speedText(value: unknown): string {
  if (typeof value === 'number') return `${value} ft.`;
  const speeds = recordOf(value);
  const others = ['burrow', 'climb', 'fly', 'swim'].flatMap((way) => {
    if (speeds[way] === undefined || speeds[way] === null) return [];
    const hover = way === 'fly' && speeds.canHover ? ' (hover)' : '';
    return `${way} ${oneSpeed(speeds[way])}${hover}`;
  });
  return [oneSpeed(speeds.walk), ...others].filter(Boolean).join(', ');
}

function oneSpeed(value: unknown): string {
  if (typeof value === 'number') return `${value} ft.`;
  if (!isRecord(value)) return '';
  const condition = untag(textOf(value.condition));
  return [`${textOf(value.number)} ft.`, condition].filter(Boolean).join(' ');
}

/** "Dex +5, Wis +3" */
export const bonuses = (value: unknown, nameOf: (key: string) => string): string =>
  Object.entries(recordOf(value))
    .filter(([, bonus]) => textOf(bonus))
    .map(([key, bonus]) => `${nameOf(key)} ${textOf(bonus)}`)
    .join(', ');

/** "cold; bludgeoning, piercing from nonmagical attacks" */
export const damageList = (value: unknown, key: string): string =>
  listOf(value)
    .map((part) => damagePart(part, key))
    .filter(Boolean)
    .join('; ');

function damagePart(part: unknown, key: string): string {
  if (!isRecord(part)) return textOf(part);
  if (part.special !== undefined) return textOf(part.special);
  const named = listOf(part[key]).map((inner) => damagePart(inner, key));
  return [named.join(', '), textOf(part.preNote), textOf(part.note)].filter(Boolean).join(' ');
}

/** The names of entries that have one, without their tags. */
export const namedEntries = (value: unknown): Entry[] =>
  entriesOf(value).filter(({ name }) => textOf(name));
