import type { PackCreature } from '@shared/rulebooks/homebrewPack';
import {
  ABILITY_KEYS,
  type AbilityKey,
  abilityModifier,
  crToNumber,
  proficiencyBonus,
  StatBlock,
} from '@shared/store/statBlock';
import { type CreatureLines, isFinished, sortCreatureLines } from './creatureLines';
import type { BookLine } from './lines';
import { Proof } from './proof';
import { proveAttacks } from './proveAttacks';
import {
  proveInitiative,
  provePerception,
  proveSaves,
  proveScores,
  proveSkills,
} from './proveBonuses';
import { proveHitPoints, readHitPoints } from './proveHitPoints';
import { proveRating } from './proveRating';
import { proveText } from './proveText';
import { SCAN_FRAME } from './scannedNames';
import { hasStains, NUMBER } from './scannedNumbers';
import { withScannedDice, withScannedDifficulties, withScannedDistances } from './scannedText';
import { readScores } from './scores';
import type { Unwrap } from './unwrap';
import { asName, doubtOfName, isConditions, type Label } from './words';

export interface ReadCreature {
  monster: PackCreature;
  /** What doesn't add up; without any, the creature is read and checked. */
  problems: string[];
  /** Misprints that the arithmetic could mend. */
  fixed: string[];
}

/** A size, or two: "Medium or Small" */
export const SIZES = '(?:Tiny|Small|Medium|Large|Huge|Gargantuan|Cargantuan)';
const SIZE = new RegExp(`^${SIZES}(?:\\s*(?:or|,|/)\\s*${SIZES})*`, 'i');

/** Nothing is harder to hit. */
const HIGHEST_AC = 30;

const ALIGNMENT = /\s*\(((?:lawful|neutral|chaotic|unaligned|any|typically)\b[^()]*)\)$/i;

const ALIGNMENT_WORD =
  '(?:lawful|chaotic|neutral|good|evil|unaligned|any|all|alignments?|non-?(?:lawful|chaotic|neutral|good|evil)|typically|usually|often|mostly|true|or|varies)';
const IS_ALIGNMENT = new RegExp(
  `^${ALIGNMENT_WORD}(?:[\\s,/-]+${ALIGNMENT_WORD}|\\s*\\(\\d+ ?%\\))*$`,
  'i',
);
/** Some books print the experience behind it. */
const EXPERIENCE = /[\s,;•·|–—-]*\(?(?:[\d,.]+ ?XP|XP:? ?[\d,.]+)\)?$/i;

/** "Medium humanoid (any race), lawful neutral" in its parts */
function readKind(printed: string): { size: string; kind: string; alignment: string } {
  const head = printed.replace(EXPERIENCE, '');
  const comma = head.replace(/\([^)]*\)/g, (note) => '.'.repeat(note.length)).lastIndexOf(',');
  // "Large giant (chaotic evil)"
  const inBrackets = comma < 0 ? ALIGNMENT.exec(head) : null;
  const own = comma < 0 ? head.slice(0, inBrackets?.index) : head.slice(0, comma);
  const size = SIZE.exec(own)?.[0] ?? '';
  const alignment = inBrackets?.[1] ?? (comma < 0 ? '' : head.slice(comma + 1).trim());
  return { size, kind: own.slice(size.length).trim(), alignment };
}

const MOST_KIND_WORDS = 6;

/** "swarm of Tiny beasts", and neither a number nor an alignment nor a sentence */
function isKind(text: string): boolean {
  const words = text.replace(/\([^)]*\)/g, '').trim();
  return (
    /^\p{L}[\p{L}\s,/'’-]*$/u.test(words) &&
    words.split(/\s+/).length <= MOST_KIND_WORDS &&
    !/\b(?:XP|CR|lawful|chaotic|neutral|unaligned)\b/i.test(words)
  );
}

/** Feet in a turn; nothing moves farther. */
const FASTEST = 200;

/** Other words in its line come from elsewhere on the page. */
const IS_SPEED =
  /^(?:[\d\s.,;+]|\([^)]*\)|\b(?:ft|feet|foot|walk|walking|fly|flying|swim|swimming|climb|climbing|burrow|burrowing|hover|or|and)\b)*$/i;

interface CreatureText {
  name: string;
  isName: boolean;
  /** "Medium humanoid (any race), lawful neutral" */
  head: string;
  lines: readonly BookLine[];
  source: string;
  unwrap: Unwrap;
}

/** Reads a stat block and proves its numbers; null for what only looks like one. */
export function readCreature({
  name,
  isName,
  head,
  lines,
  source,
  unwrap,
}: CreatureText): ReadCreature | null {
  const all = sortCreatureLines(lines, unwrap);
  const sorted = { ...all, sections: all.sections.filter((one) => !isLairOfOther(one, name)) };
  const fieldOf = (label: Label) => sorted.fields.get(label) ?? '';
  const isScan = lines.some(({ frame }) => frame === SCAN_FRAME);
  const proof = new Proof(isScan);
  const ac = new RegExp(`^(${NUMBER})\\s*(.*)$`, 's').exec(fieldOf('ac'));
  const acNumber = proof.number(ac?.[1]);
  if (!fieldOf('ac')) proof.problems.push('AC not found');
  if (acNumber > HIGHEST_AC) proof.problems.push(`AC ${acNumber} is too high`);
  // The numbers of what a spell summons follow its level.
  if (
    (fieldOf('ac') && Number.isNaN(acNumber)) ||
    /per spell level|spell's level/i.test(fieldOf('ac') + fieldOf('hp'))
  ) {
    return null;
  }
  const hp = readHitPoints(isScan ? withScannedDice(fieldOf('hp')) : fieldOf('hp'), proof);
  const { scores, isScan: hasLetters } = readScores(sorted.scoreText);
  proof.sawScan(hasLetters);
  const missing = ABILITY_KEYS.filter((key) => !((scores[key]?.score ?? Number.NaN) >= 0));
  if (missing.length > 0) {
    proof.problems.push(`ability scores not read (${missing.join(', ').toUpperCase()})`);
  }
  // Some books print "XP 700; PB +2" on a line of its own.
  const experience = fieldOf('xp') && ` (XP ${fieldOf('xp')})`;
  const rating = proveRating(fieldOf('cr') + experience, fieldOf('pb'), proof);
  const pb = rating === '' ? null : proficiencyBonus(crToNumber(rating)!);
  const proven = proveScores(scores, pb, proof);
  const modifierOf = (key: AbilityKey) => abilityModifier(proven[key]);
  const saves = proveSaves(fieldOf('saves'), scores, modifierOf, pb, proof);
  const skills = proveSkills(fieldOf('skills'), modifierOf, pb, proof);
  const initiative = proveInitiative(fieldOf('initiative'), modifierOf('dex'), pb, proof);
  const hitPoints =
    hp && proveHitPoints(hp, missing.includes('con') ? null : modifierOf('con'), proof);
  const senses = provePerception(
    fieldOf('senses'),
    skills,
    missing.includes('wis') ? null : modifierOf('wis'),
    proof,
  );
  const { traits, abilities } = readSections(sorted, unwrap, (text, entry) => {
    const told = (from: string, to: string) => {
      proof.fixed.push(`${entry}: ${from} → ${to}, which look alike on a scan`);
      return to;
    };
    const printed = isScan ? withScannedDistances(withScannedDice(text), told) : text;
    const own = proof.averages(printed, entry);
    if (pb === null || missing.length > 0) return own;
    const modifiers = ABILITY_KEYS.map(modifierOf);
    const mended = isScan ? withScannedDifficulties(own, modifiers, pb, told) : own;
    return proveAttacks(mended, entry, modifiers, pb, proof);
  });
  if (sorted.sections.some(({ kind, intro }) => kind === 'TRAIT' && intro.length > 0)) {
    proof.problems.push('a trait has no name');
  }
  if (sorted.sections.some(({ kind, entries }) => kind === 'ACTION' && entries.length === 0)) {
    proof.problems.push('an action has no name');
  }

  proof.problems.push(...proveText(name, sorted));
  const texts = [...traits.map(({ desc }) => desc), ...abilities.map((one) => one.description)];
  if (isScan && texts.some(hasStains)) proof.sawScan(true);
  if (!fieldOf('speed')) proof.problems.push('speed not found');
  if (isScan && !fieldOf('senses')) proof.problems.push('senses not found');
  const isCut = /\)\s*\S/.test(ac?.[2] ?? '') || /\d\s*(?:,|$)/.test(fieldOf('speed'));
  const isSpeed = IS_SPEED.test(fieldOf('speed'));
  if (isScan && (isCut || !isSpeed)) proof.sawScan(true);
  else if (!isSpeed) proof.problems.push('other words stand behind the speed');
  const fastest = Math.max(...[...fieldOf('speed').matchAll(/\d+/g)].map(([n]) => Number(n)));
  if (fastest > FASTEST) proof.problems.push(`Speed ${fastest} is too fast`);
  if (abilities.length === 0) proof.problems.push('no actions found');
  if (texts.some((text) => text && !isFinished(text))) proof.problems.push('its text breaks off');
  if (!isName) proof.problems.push(doubtOfName(asName(name)));

  const { kind, size, alignment } = readKind(head);
  if (!alignment) proof.problems.push('alignment not found');
  else if (!IS_ALIGNMENT.test(alignment)) proof.problems.push(`"${alignment}" is no alignment`);
  if (!isKind(kind)) proof.problems.push(`"${kind}" is no kind of creature`);
  const immunities = fieldOf('allImmunities')
    .split(';')
    .map((one) => one.trim());
  const isLast = immunities.length > 1 || isConditions(immunities[0]!);
  const conditions = isLast ? immunities.pop()! : '';
  const damage = immunities.join('; ');
  const block = StatBlock.safeParse({
    size: size.replace(/^cargantuan/i, 'Gargantuan'),
    creatureType: kind,
    alignment,
    ac: Number.isNaN(acNumber) ? '' : String(acNumber),
    acDetail: withoutBrackets(ac?.[2] ?? '').slice(0, 80),
    hp: hitPoints && !Number.isNaN(hitPoints.hp) ? String(hitPoints.hp) : '',
    hitDice: hitPoints?.dice ?? '',
    speed: fieldOf('speed').slice(0, 120),
    initiative,
    ...proven,
    saves: saves.slice(0, 200),
    skills: skills.slice(0, 300),
    vulnerabilities: fieldOf('vulnerabilities').slice(0, 200),
    resistances: fieldOf('resistances').slice(0, 200),
    immunities: (fieldOf('immunities') || damage).slice(0, 200),
    conditionImmunities: (fieldOf('conditionImmunities') || conditions).slice(0, 200),
    senses: senses.slice(0, 200),
    languages: fieldOf('languages').slice(0, 200),
    cr: rating,
    traits: traits.slice(0, 50),
  });
  if (!block.success) return null;
  const monster = {
    name: asName(name).slice(0, 120),
    source,
    statblock: block.data,
    abilities: abilities.slice(0, 40),
  };
  return { monster, ...proof.all() };
}

/** The lair actions of the next creature can stand above its block: "the porter takes one lair action". */
function isLairOfOther({ intro }: CreatureLines['sections'][0], name: string): boolean {
  const owner =
    /^At initiative count 20[^,]{0,30}, (?:the )?([\p{L}' -]{3,40}?) (?:can|takes?)\b/u.exec(
      intro.slice(0, 3).join(' '),
    )?.[1];
  return owner !== undefined && !name.toLowerCase().includes(owner.toLowerCase());
}

const withoutBrackets = (text: string) =>
  text
    .trim()
    .replace(/^\((.*)\)$/s, '$1')
    .trim();

function readSections(
  { sections }: CreatureLines,
  unwrap: Unwrap,
  proven: (text: string, entry: string) => string,
) {
  const traits: StatBlock['traits'] = [];
  const abilities: PackCreature['abilities'] = [];
  for (const { kind, intro, entries } of sections) {
    if (kind !== 'TRAIT' && intro.length > 0) {
      const name = kind === 'LEGENDARY_ACTION' ? 'Legendary Actions' : 'Actions';
      abilities.push({ name, kind, description: unwrap(intro) });
    }
    for (const entry of entries) {
      const name = asName(entry.name).slice(0, 120);
      const text = proven(unwrap(entry.texts), name);
      if (kind === 'TRAIT') traits.push({ name, desc: text.slice(0, 5000) });
      else abilities.push({ name, kind, description: text });
    }
  }
  return { traits, abilities };
}
