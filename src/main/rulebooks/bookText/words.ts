/*
 * The words by which the entries of a rule book are known, in the older and the newer layout.
 */

import type { PackAbilityKind } from '@shared/rulebooks/homebrewPack';

type SectionKind = 'TRAIT' | PackAbilityKind;

/** A line that says no more than this opens a section of a stat block. */
const SECTIONS = new Map<string, SectionKind>([
  ['traits', 'TRAIT'],
  ['specialtraits', 'TRAIT'],
  ['specialabilities', 'TRAIT'],
  ['features', 'TRAIT'],
  ['actions', 'ACTION'],
  ['bonusactions', 'BONUS_ACTION'],
  ['reactions', 'REACTION'],
  ['legendaryactions', 'LEGENDARY_ACTION'],
  ['mythicactions', 'LEGENDARY_ACTION'],
  ['lairactions', 'LEGENDARY_ACTION'],
]);

export const sectionOf = (text: string): SectionKind | undefined =>
  text.length < 24 && /^\P{Ll}/u.test(text)
    ? SECTIONS.get(text.toLowerCase().replace(/\s|[.:]$/g, ''))
    : undefined;

export type { SectionKind };

const DAMAGE =
  'acid|bludgeoning|cold|fire|force|lightning|necrotic|piercing|poison|psychic|radiant|slashing|thunder';
const CONDITION =
  'blinded|charmed|deafened|exhaustion|frightened|grappled|incapacitated|invisible|paralyzed|petrified|poisoned|prone|restrained|stunned|unconscious';

const inAnyCase = (words: string): string =>
  [words, words.replace(/\b\p{Ll}/gu, (first) => first.toUpperCase()), words.toUpperCase()].join(
    '|',
  );
const WARDED = inAnyCase(`${DAMAGE}|${CONDITION}|damage|nonmagical`);

/** Short labels are words of sentences, too: they are labels before a colon or such a value. */
const short = (label: string): RegExp =>
  new RegExp(
    String.raw`^(?:${label}|${label.toUpperCase()})(?: to)?(?=:|\s+(?:${WARDED})\b(?!\.))`,
    'u',
  );

/**
 * What the lines above the traits begin with. Each begins with a capital: "languages but can't speak" is none,
 * nor is "Challenge by about one". A scanner may have lost the blank behind it: "AC17".
 */
const LABELS = [
  ['ac', /^(?:AC|Armou?r Class|ARMOU?R CLASS)(?!\p{L})(?!\W+\p{Ll}{2})/u],
  ['hp', /^(?:HP|Hit Points|HIT POINTS)(?!\p{L})(?!\W+\p{Ll}{2})/u],
  ['speed', /^(?:Speed|SPEED)(?!\p{L})(?!\W+(?!walk|fly|swim|climb|burrow)\p{Ll}{2})/u],
  ['saves', /^(?:Saving Throws|SAVING THROWS|Saves|SAVES)(?!\p{L})/u],
  ['skills', /^(?:Skills|SKILLS)(?!\p{L})/u],
  ['vulnerabilities', /^(?:(?:Damage|DAMAGE)\s+)?(?:Vulnerabilities|VULNERABILITIES)(?!\p{L})/u],
  ['resistances', /^(?:(?:Damage|DAMAGE)\s+)?(?:Resistances|RESISTANCES)(?!\p{L})/u],
  ['immunities', /^(?:Damage|DAMAGE)\s+(?:Immunities|IMMUNITIES)(?!\p{L})/u],
  ['conditionImmunities', /^(?:Condition|CONDITION)\s+(?:Immunities|IMMUNITIES)(?!\p{L})/u],
  ['allImmunities', /^(?:Immunities|IMMUNITIES)(?!\p{L})/u],
  ['vulnerabilities', short('Vulnerable')],
  ['resistances', short('Resist|Resists|Resistant')],
  ['conditionImmunities', short('Conditions Immune|Condition Immune|Condition Immunity')],
  ['allImmunities', short('Immune')],
  ['senses', /^(?:Senses|SENSES)(?!\p{L})/u],
  ['languages', /^(?:Languages|LANGUAGES)(?!\p{L})/u],
  [
    'cr',
    /^(?:CR|Challenge(?: Rating)?|CHALLENGE(?: RATING)?)(?!\p{L})(?=\W*(?:$|[\d½¼⅛]|[lIO]\b))/u,
  ],
  ['gear', /^(?:Gear|GEAR)(?!\p{L})/u],
  ['pb', /^(?:Proficiency Bonus|PROFICIENCY BONUS|PB(?=\W*\d))(?!\p{L})/u],
  ['xp', /^XP(?=\W*\d)/u],
  ['initiative', /^(?:[Il1]nitiative|INITIATIVE)(?!\p{L})/u],
] as const;

export type Label = (typeof LABELS)[number][0];

/** The label that a line begins with, and what stands behind it. */
export function labelled(text: string): { label: Label; value: string } | null {
  for (const [label, pattern] of LABELS) {
    const found = pattern.exec(text.slice(0, 40));
    if (found)
      return {
        label,
        value: text
          .slice(found[0].length)
          .replace(/^[:.]+/, '')
          .trim(),
      };
  }
  return null;
}

/** Labels with the beginning of their values: together they are known anywhere in a line. */
const FIELDS = [
  String.raw`(?:AC|Armou?r Class)\W{0,3}\d`,
  String.raw`(?:HP|Hit Points)\W{0,3}\d+ ?\(`,
  String.raw`[Il1]nitiative\W{0,4}\d`,
  String.raw`Speed\W{0,3}(?:walk )?\d+ ?f`,
  String.raw`(?:Saving Throws|Saves)\W{0,3}(?:Str|Dex|Con|Int|Wis|Cha)`,
  String.raw`Skills\W{0,3}\p{L}[\p{L} ]+ [-+–−]\d`,
  String.raw`(?:Damage )?(?:Vulnerabilities|Resistances|Immunities)\W{0,3}(?:${DAMAGE})`,
  String.raw`(?:Condition )?Immunities\W{0,3}(?:blinded|charmed|exhaustion|frightened|grappled|paralyzed|petrified|poisoned|prone)`,
  String.raw`Senses\W{0,3}(?:blindsight|darkvision|tremorsense|truesight|passive)`,
  String.raw`(?:CR|Challenge(?: Rating)?)\W{0,3}[\d½¼⅛]`,
  String.raw`Proficiency Bonus\W{0,3}\d`,
];
const BEFORE_FIELD = new RegExp(
  String.raw`(?<!damage|condition)[\s;,•·|/–—-]+(?=(?:${FIELDS.join('|')}))`,
  'giu',
);

/** Cuts a line of a stat block where further labels stand: "AC 15 INITIATIVE +2 (12)" */
export function fieldsIn(text: string): string[] {
  const fields: string[] = [];
  let from = 0;
  for (const { 0: blank, index } of text.matchAll(BEFORE_FIELD)) {
    const next = index + blank.length;
    // Within a sentence they have small letters.
    if (index === 0 || !/\p{Lu}/u.test(text[next]!) || /^,\s/.test(blank)) continue;
    fields.push(text.slice(from, index));
    from = next;
  }
  return [...fields, text.slice(from)];
}

/** What opens the last paragraph of a spell. */
export const HIGHER =
  /^(?:Using a Higher[- ]Level Spell Slot|At Higher Levels|Cantrip Upgrade|Higher[- ]Level Spell Slot)\s*[.:]/i;

const CONDITIONS = new RegExp(`^(?:${CONDITION})$`, 'i');

/** Whether a list of immunities names nothing but conditions. */
export const isConditions = (list: string): boolean =>
  list
    .replace(/\([^)]*\)/g, '')
    .split(/,|\band\b/)
    .map((one) => one.trim())
    .filter(Boolean)
    .every((one) => CONDITIONS.test(one));

const SMALL = 'of|the|and|or|to|in|a|an|on|with|from|by|for|at|per|vs|via|into|against|upon|as';
const SMALL_WORD = new RegExp(`^(?:${SMALL})$`, 'i');

/** "GOBLIN OF THE MARSH" as "Goblin of the Marsh"; what isn't all in capitals stays as it is. */
export function asName(text: string): string {
  const name = text.replace(/\s+/g, ' ').trim();
  if (/\p{Ll}/u.test(name) || !/\p{Lu}{2}/u.test(name)) return name;
  return name
    .toLowerCase()
    .split(' ')
    .map((word, at) => (at > 0 && SMALL_WORD.test(word) ? word : upperParts(word)))
    .join(' ');
}

/** "half-elf" as "Half-Elf", "(captain)" as "(Captain)" */
const upperParts = (word: string) =>
  word.replace(/(^|[-‐/(])(\p{Ll})/gu, (_, before, letter) => before + letter.toUpperCase());

/** "Going, Going" and "Song of the Drowned": each word begins with a capital, small ones aside. */
export const isInCapitals = (text: string): boolean =>
  text
    .split(/\s+/)
    .every((word, at) => /^[^\p{Ll}]/u.test(word) || (at > 0 && SMALL_WORD.test(word)));

const MOST_NAME_WORDS = 9;

/** Whether a line can be the name of a creature, a spell or an item. */
export const isName = (text: string): boolean =>
  /^(?:\+\d )?\p{Lu}[\p{L}'’ ,()/&‐-]{1,59}(?:,? \+\d(?:, \+\d,? or \+\d)?)?!?$/u.test(text) &&
  text.split(' ').length <= MOST_NAME_WORDS;

/** What the game master is told of a name that may be none, or another. */
export const doubtOfName = (read: string): string =>
  read ? `"${read}" may not be its name` : 'name not found';

/** A heading is a name also with "Dr." or a number in it. */
export const isHeadingName = (text: string): boolean =>
  text.length >= 2 &&
  text.length <= 80 &&
  /\p{L}/u.test(text) &&
  // The end of a sentence stands before it.
  !/[.!?]["'”]\s/.test(text) &&
  // Its words ran into each other.
  !/\p{L}{19}/u.test(text) &&
  !sectionOf(text);

const ENTRY = new RegExp(
  String.raw`^([\p{Lu}\d][\p{L}\d'’/‐-]*,?(?:\s+(?:[\p{Lu}\d][\p{L}\d'’/,‐-]*|${SMALL})){0,8}(?:\s*\([^)]{1,60}\))?)[.!]\s*(.*)$`,
  'su',
);

/** "Fire Breath (Recharge 5–6). The drake…" in its two halves. */
export function namedText(text: string): { name: string; text: string } | null {
  const found = ENTRY.exec(text.slice(0, 200));
  // "Scorching Ray (level 3)." ends a sentence.
  if (!found || /\(level \d\)$/.test(found[1]!)) return null;
  return { name: found[1]!, text: text.slice(found[0].length - found[2]!.length) };
}

/** Names can be written like a sentence, too: "Keen smell. The hound…" */
const PLAINLY_NAMED =
  /^(\p{Lu}[\p{L}'’-]*(?: \p{L}[\p{L}'’/-]*){1,4}(?: \([^)]{1,60}\))?)\.(?:\s+(?=[\p{Lu}\d])(.*))?$/su;
/** What makes a sentence of such words. */
const SENTENCE =
  /^(?:the|an?|its?|if|each|on|until|this|that|these|those|while|when|whenever|they|any|all|you|your|once|as|at|in|half|only|otherwise|no|not|then|for|to|one|two|after|before|he|she|his|her|there|creatures?|success|failure|hit|miss)\b|\b(?:is|are|was|has|have|can|can't|cannot|must|makes?|takes?|falls?|dies?|ends?|regains?|moves?|becomes?|gains?|deals?|does|doesn't|don't|rises?|loses?|appears?|disappears?|returns?|uses?|knows?|sees?|fails?|succeeds?|it|they)\b/i;

export function plainlyNamed(text: string): { name: string; text: string } | null {
  const found = PLAINLY_NAMED.exec(text.slice(0, 200));
  if (!found || SENTENCE.test(found[1]!.replace(/\(.*/, ''))) return null;
  return { name: found[1]!, text: text.slice(found[0].length - (found[2] ?? '').length) };
}
