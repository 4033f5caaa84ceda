import { upperFirst } from '@shared/basics/upperFirst';
import type { PackSpell } from '@shared/rulebooks/homebrewPack';
import { firstDice } from '../homebrew/values';
import { isFinished } from './creatureLines';
import type { BookLine } from './lines';
import { endsWithTable } from './otherText';
import { SCAN_PROBLEM } from './proof';
import { SCAN_FRAME } from './scannedNames';
import { hasScanMarks, hasStains } from './scannedNumbers';
import type { Unwrap } from './unwrap';
import { asName, doubtOfName, HIGHER } from './words';

interface SpellHead {
  level: number;
  school: string;
  classes: string;
  isRitual: boolean;
}

const SCHOOL =
  '(abjuration|conjuration|divination|enchantment|evocation|illusion|necromancy|transmutation|[a-z]{5,15})';
const NOTES = String.raw`((?:\s*\([^)]{0,200}\)?)*)\s*$`;
const HEADS = [
  new RegExp(`^level\\s+(\\d)\\s+${SCHOOL}${NOTES}`, 'i'),
  new RegExp(`^()${SCHOOL}\\s+cantrip${NOTES}`, 'i'),
  new RegExp(`^(\\d)(?:st|nd|rd|th)[-‐ ]level\\s+${SCHOOL}${NOTES}`, 'i'),
];

/** Some books turn it round: "Evocation (3rd level)", "Cantrip, evocation" */
const usualOrder = (text: string): string =>
  text
    .replace(/^([a-z]{5,15})[ ,(]+(\d(?:st|nd|rd|th))[- ]level\b\)?/i, '$2-level $1')
    .replace(/^([a-z]{5,15}) \(cantrip\)/i, '$1 cantrip')
    .replace(/^cantrip[ ,(]+([a-z]{5,15})\b\)?/i, '$1 cantrip');

const SCHOOLS =
  /\b(?:abjuration|conjuration|divination|enchantment|evocation|illusion|necromancy|transmutation)\b/i;
const ORDINALS = [
  'first',
  'second',
  'third',
  'fourth',
  'fifth',
  'sixth',
  'seventh',
  'eighth',
  'ninth',
];
const LEVEL = new RegExp(
  String.raw`\b(?:level[- ](\d)|(\d)(?:st|nd|rd|th)[- ]level|(${ORDINALS.join('|')})[- ]level|cantrip)\b`,
  'i',
);

/** "Illusion • 2nd level | Ritual" as "2nd-level illusion (ritual)"; null where anything else stands there. */
function fromParts(text: string): string | null {
  const school = text.length < 120 ? SCHOOLS.exec(text)?.[0] : undefined;
  const found = school && LEVEL.exec(text);
  if (!found) return null;
  const notes = /\(([^()]*,[^()]*)\)$/.exec(text)?.[0] ?? '';
  const rest = text.replace(notes, '').replace(school, '').replace(found[0], '');
  if (rest.replace(/\b(?:ritual|spell|school|of)\b|[\s()•·|/,;:–—-]/gi, '') !== '') return null;
  const ordinal = ORDINALS.indexOf(found[3]?.toLowerCase() ?? '') + 1;
  const level = found[1] ?? found[2] ?? (ordinal || null);
  const ritual = /\britual\b/i.test(rest) ? ' (ritual)' : '';
  return `${level ? `level ${level} ${school}` : `${school} cantrip`}${ritual} ${notes}`.trim();
}

/** Whether a line can be the beginning of a spell's head. */
export const isSpellHead = (text: string): boolean =>
  fromParts(text) !== null ||
  /^(?:level\s+\d|\d(?:st|nd|rd|th)|\p{L}{5,15}\s+cantrip)/iu.test(usualOrder(text.slice(0, 60)));

/** "Level 3 Evocation (Sorcerer, Wizard)", "Evocation cantrip", "1st-level divination (ritual)" */
export function spellHead(printed: string): SpellHead | null {
  if (printed.length > 240) return null;
  const text = fromParts(printed) ?? usualOrder(printed);
  for (const head of HEADS) {
    const found = head.exec(text);
    if (!found) continue;
    const [, level, school = '', notes = ''] = found;
    const classes = notes
      .replace(/\(?\britual\b\)?/gi, '')
      .replace(/[()]/g, ' ')
      .trim();
    return { level: Number(level), school, classes, isRitual: /\britual\b/i.test(notes) };
  }
  return null;
}

const FIELD =
  /^(Casting Time|Range(?:\/Area)?|Components?|Duration|Class(?:es)?)(?:\s*[:.]\s*|\s+(?=[\p{Lu}\d]))/iu;
type Field = 'casting time' | 'range' | 'components' | 'duration' | 'class';
/** What stands in a field, whatever else it says. */
const USUAL: readonly [Field, RegExp][] = [
  ['casting time', /\b(?:re)?actions?\b|\b(?:minutes?|hours?|rounds?|turns?|days?|special)\b/i],
  ['range', /\b(?:self|touch|sight|special|unlimited|feet|foot|ft|miles?)\b/i],
  ['components', /^[VSM]\b(?:, ?[SM]\b){0,2}(?: ?\(.*\))?/],
  [
    'duration',
    /\b(?:instant(?:aneous)?|rounds?|turns?|minutes?|hours?|days?|years?|until|permanent|special)\b/i,
  ],
];
const NEEDED = ['casting time', 'range', 'components', 'duration'] as const;

export const isCastingTime = (text: string): boolean =>
  /^Casting Time(?:\s*[:.]|\s+[\p{Lu}\d])/iu.test(text);

/** Some books have other fields above the casting time. */
export const isSpellField = (text: string): boolean =>
  isCastingTime(text) || /^(?:Range|Components?|Duration|Class(?:es)?)[:.]/i.test(text);

/** What stands in a line of the fields is over, also where its line was wrapped. */
const isOpenField = (value: string, next: string): boolean =>
  value === '' ||
  value.lastIndexOf('(') > value.lastIndexOf(')') ||
  /(?:,|\b(?:up|up to|or|until|a|an|the|of|\d+))$/i.test(value) ||
  (/^\p{Ll}/u.test(next) && value.length > 20);

const DAMAGE =
  /\b(acid|bludgeoning|cold|fire|force|lightning|necrotic|piercing|poison|psychic|radiant|slashing|thunder) damage\b/gi;

export interface ReadSpell {
  spell: PackSpell;
  problems: string[];
}

interface SpellText {
  name: string;
  isName: boolean;
  head: SpellHead;
  lines: readonly BookLine[];
  book: string;
  unwrap: Unwrap;
}

export function readSpell({
  name: printed,
  isName,
  head,
  lines,
  book,
  unwrap,
}: SpellText): ReadSpell {
  const name = asName(printed).slice(0, 120);
  const texts = lines.flatMap(({ text }) => text || []);
  const fields = new Map<Field, string>();
  let last: Field | null = null;
  let at = 0;
  for (; at < texts.length; at++) {
    const text = texts[at]!;
    const found = FIELD.exec(text);
    if (found) {
      const label = found[1]!.toLowerCase();
      last = label.startsWith('comp')
        ? 'components'
        : label.startsWith('class')
          ? 'class'
          : label.startsWith('range')
            ? 'range'
            : (label as Field);
      fields.set(last, text.slice(found[0].length));
      continue;
    }
    if (!last) break;
    const value = fields.get(last)!;
    // Behind the last of them begins the description.
    const isLast = last === 'class' || NEEDED.every((field) => fields.has(field));
    if (isLast && !isOpenField(value, text)) break;
    fields.set(last, unwrap([value, text]));
  }
  const body = texts.slice(at);
  const higherAt = body.findIndex((text) => HIGHER.test(text));
  const desc = unwrap(higherAt < 0 ? body : body.slice(0, higherAt));
  // Whoever shows it says that it is about bigger slots.
  const higher = higherAt < 0 ? '' : unwrap(body.slice(higherAt)).replace(HIGHER, '').trim();

  const textOf = (field: Field) => fields.get(field)?.trim() ?? '';
  const problems = NEEDED.filter((field) => !textOf(field)).map((field) => `${field} not found`);
  if (textOf('components').endsWith(',')) problems.push('its components break off');
  if (!desc) problems.push('no description found');
  else if (!isFinished(higher || desc) && !endsWithTable(texts))
    problems.push('its text breaks off');
  if (!isName) problems.push(doubtOfName(name));
  const isScan = lines.some(({ frame }) => frame === SCAN_FRAME);
  const isMisread =
    isScan && (hasStains(desc) || USUAL.some(([field, is]) => !is.test(textOf(field))));
  if (hasScanMarks(desc) || isMisread) problems.push(SCAN_PROBLEM);

  const time = textOf('casting time');
  const duration = textOf('duration');
  const save =
    /\b(strength|dexterity|constitution|intelligence|wisdom|charisma) saving throw/i.exec(desc);
  const types = [...desc.matchAll(DAMAGE)].map(([, type]) => upperFirst(type!.toLowerCase()));
  const spell: PackSpell = {
    key: `hb:${book}:${name}`.toLowerCase(),
    name,
    level: head.level,
    school: upperFirst(head.school.toLowerCase()),
    time: time.replace(/(?:\s+or\s+ritual|\s*\(ritual\))$/i, '').slice(0, 300),
    range: textOf('range').slice(0, 80),
    components: textOf('components').slice(0, 300),
    duration: duration.slice(0, 80),
    concentration: /concentration/i.test(duration),
    ritual: head.isRitual || /ritual/i.test(time),
    attack: /\bspell attack\b/i.test(desc),
    save: upperFirst(save?.[1]?.toLowerCase() ?? ''),
    dice: firstDice(desc),
    types: [...new Set(types)],
    classes: (head.classes || textOf('class'))
      .split(',')
      .map((one) => upperFirst(one.trim().toLowerCase()))
      .filter(Boolean),
    desc: desc.slice(0, 20_000),
    higher: higher.slice(0, 5000),
  };
  return { spell, problems };
}
