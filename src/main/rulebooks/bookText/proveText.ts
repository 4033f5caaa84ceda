import type { BlockSection, CreatureLines } from './creatureLines';
import { announcesList } from './entryLists';
import { subjectOf } from './subjects';
import type { Label } from './words';

/** The figures that open a stat block, in the middle of a text. */
const FIGURES =
  /\b(?:Armou?r Class|AC) \d\d?\b.{0,80}\b(?:Hit Points|HP) \d|\b(?:Hit Points|HP) \d+ \(\d+d\d+|\bSpeed \d+ ft\..{0,200}\bSenses\b/i;

/** "two Claw attacks", "two claw attacks", "one with its bite" */
const ATTACKS =
  /\b(?:one|two|three|four|five|six) (\p{Lu}[\p{L}'’ -]{2,30}?|\p{Ll}{3,20}) attacks?\b|\bwith (?:its|his|her|their) ([\p{L}-]{3,20})\b/gu;
/** What may stand there and is no action. */
const NO_ACTION =
  /^(?:weapons?|melee|ranged|multiattack|unarmed|natural|spells?|other|same|free|hands?)$/i;

/** "30 ft. The caravan left" */
const SENTENCE = /\.\s+\p{Lu}\p{Ll}*(?:\s+\p{Ll}{2,}){2}/u;

/** "must make a DC Ferry trolls that…" */
const LOST_NUMBER = /\ban? DC (?!\d|equal|of\b)/;

const SECTION_NAMES = {
  TRAIT: 'Traits',
  ACTION: 'Actions',
  BONUS_ACTION: 'Bonus Actions',
  REACTION: 'Reactions',
  LEGENDARY_ACTION: 'Legendary Actions',
};

/**
 * What the texts of a stat block say of each other: whether something is missing, stands there twice, or belongs to
 * another creature. Sums can't tell that.
 */
export function proveText(name: string, { fields, sections, repeated }: CreatureLines): string[] {
  const problems = [...repeated].map((label: Label) => `"${label}" stands there twice`);
  for (const [label, value] of fields) {
    if (SENTENCE.test(value)) problems.push(`a story stands behind "${label}"`);
  }
  const kinds = new Map<string, number>();
  for (const section of sections) {
    const { kind, entries } = section;
    if (entries.length === 0 && !isLair(section))
      problems.push(`nothing found below "${SECTION_NAMES[kind]}"`);
    if (kind !== 'LEGENDARY_ACTION') kinds.set(kind, (kinds.get(kind) ?? 0) + 1);
    problems.push(...strangeTexts(section));
  }
  for (const [kind, count] of kinds) {
    if (count > 1)
      problems.push(`"${SECTION_NAMES[kind as BlockSection['kind']]}" stands there twice`);
  }
  const all = sections.flatMap(({ entries }) => entries);
  const multiattack = all.find((entry) => /^multiattack/i.test(entry.name))?.texts.join(' ');
  if (multiattack) {
    problems.push(...missingAttacks(multiattack, all.map((entry) => entry.name).join(' ')));
    const [, subject] =
      /^The ([\p{Ll}'’ -]{2,40}?) (?:makes?|attacks?|can)\b/u.exec(multiattack) ?? [];
    if (subject && !subjectOf(name).test(`the ${subject}`)) {
      problems.push(`Multiattack speaks of "the ${subject}"`);
    }
  }
  return problems;
}

/** Lair actions have no names, and may stand elsewhere. */
const isLair = ({ kind, intro }: BlockSection): boolean =>
  kind === 'LEGENDARY_ACTION' && !/\blegendary actions?\b(?!.*\blair\b)/i.test(intro.join(' '));

function strangeTexts({ entries }: BlockSection): string[] {
  const names = entries.map(({ name }) => name.toLowerCase());
  return entries.flatMap(({ name, texts, parts }, at) => [
    ...(parts === 1 || announcesList(texts) || texts.at(-1)?.endsWith(':')
      ? [`${name}: its list is not whole`]
      : []),
    ...(names.indexOf(name.toLowerCase()) < at ? [`${name} stands there twice`] : []),
    ...(LOST_NUMBER.test(texts.join(' ')) ? [`${name}: a DC has lost its number`] : []),
    ...(FIGURES.test(texts.join(' ')) ? [`${name}: another stat block stands in its text`] : []),
  ]);
}

/** "hoof" of the hooves */
const stemOf = (word: string): string =>
  word.replace(/(?:es|s)$/, '').replace(/(?<=\p{L}{3})(?:f|fe)$/u, '');

function missingAttacks(text: string, printed: string): string[] {
  const known = printed.toLowerCase();
  const found = [...text.matchAll(ATTACKS)].map(([, named, own]) => (named ?? own)!);
  const isMissing = (attack: string) =>
    attack
      .toLowerCase()
      .split(' ')
      .every((word) => !NO_ACTION.test(word) && !known.includes(stemOf(word)));
  return [...new Set(found.filter(isMissing))].map(
    (attack) => `Multiattack speaks of "${attack}", which was not found`,
  );
}
