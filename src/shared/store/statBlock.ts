import { leadingNumber } from '@shared/basics/numbers';
import { z } from 'zod';
import { type EntityType, HAS_STATBLOCK } from './cardTypes';

export const ABILITY_KEYS = ['str', 'dex', 'con', 'int', 'wis', 'cha'] as const;
export type AbilityKey = (typeof ABILITY_KEYS)[number];

/** The skills, each with its ability. */
export const SKILLS = [
  { name: 'Acrobatics', ability: 'dex' },
  { name: 'Animal Handling', ability: 'wis' },
  { name: 'Arcana', ability: 'int' },
  { name: 'Athletics', ability: 'str' },
  { name: 'Deception', ability: 'cha' },
  { name: 'History', ability: 'int' },
  { name: 'Insight', ability: 'wis' },
  { name: 'Intimidation', ability: 'cha' },
  { name: 'Investigation', ability: 'int' },
  { name: 'Medicine', ability: 'wis' },
  { name: 'Nature', ability: 'int' },
  { name: 'Perception', ability: 'wis' },
  { name: 'Performance', ability: 'cha' },
  { name: 'Persuasion', ability: 'cha' },
  { name: 'Religion', ability: 'int' },
  { name: 'Sleight of Hand', ability: 'dex' },
  { name: 'Stealth', ability: 'dex' },
  { name: 'Survival', ability: 'wis' },
] as const satisfies { name: string; ability: AbilityKey }[];
export type Skill = (typeof SKILLS)[number]['name'];

const text = (max: number) => z.string().max(max).default('');
const Score = z.int().min(1).max(30).default(10);

/** A creature's stat block, kept in the card attribute `statblock`. */
export const StatBlock = z.object({
  size: text(40),
  creatureType: text(80),
  alignment: text(80),
  ac: text(20),
  acDetail: text(80),
  hp: text(20),
  hitDice: text(40),
  speed: text(120),
  /** "+7", where more than Dexterity is in it. */
  initiative: text(20),
  str: Score,
  dex: Score,
  con: Score,
  int: Score,
  wis: Score,
  cha: Score,
  saves: text(200),
  skills: text(300),
  vulnerabilities: text(200),
  resistances: text(200),
  immunities: text(200),
  conditionImmunities: text(200),
  senses: text(200),
  languages: text(200),
  cr: text(10),
  traits: z
    .array(z.object({ name: z.string().max(120), desc: z.string().max(5000) }))
    .max(50)
    .default([]),
});
export type StatBlock = z.infer<typeof StatBlock>;

/** The stored stat block with every missing field filled in, or null when it does not read. */
export function readStatBlock(value: unknown): StatBlock | null {
  return StatBlock.safeParse(value).data ?? null;
}

/** A creature's numbers; null for other cards, and while it has none. */
export function statBlockOf({
  type,
  attributes,
}: {
  type: EntityType;
  attributes: Record<string, unknown>;
}): StatBlock | null {
  const block = HAS_STATBLOCK.includes(type) ? readStatBlock(attributes.statblock) : null;
  // The game master's own figure, from the character sheet.
  const { initiative } = attributes;
  return block && initiative && typeof initiative === 'string' ? { ...block, initiative } : block;
}

export function abilityModifier(score: number): number {
  return Math.floor((score - 10) / 2);
}

/** By level or by challenge rating: every rating below 1 gives 2. */
export function proficiencyBonus(levelOrCr: number): number {
  return 2 + Math.floor((Math.max(1, levelOrCr) - 1) / 4);
}

/** A challenge rating as a number: 0.5 for "1/2". */
export function crToNumber(cr: string): number | null {
  const fraction = /^(\d+)\s*\/\s*(\d+)$/.exec(cr.trim());
  if (fraction) return Number(fraction[2]) === 0 ? null : Number(fraction[1]) / Number(fraction[2]);
  const number = Number.parseFloat(cr);
  return Number.isNaN(number) ? null : number;
}

/** What one looks for first. Empty where the stat block doesn't say. */
export interface StatFigures {
  /** "Medium Humanoid" */
  kind: string;
  cr: string;
  hp: string;
  ac: string;
}

export const statFigures = ({ size, creatureType, cr, hp, ac }: StatBlock): StatFigures => ({
  kind: [size, creatureType].filter(Boolean).join(' '),
  cr,
  hp: String(leadingNumber(hp) ?? hp),
  ac: String(leadingNumber(ac) ?? ac),
});

/** "Medium Humanoid · CR 1/2 · HP 11 · AC 15" */
export function statLine(block: StatBlock): string {
  const { kind, cr, hp, ac } = statFigures(block);
  return [kind, cr && `CR ${cr}`, hp && `HP ${hp}`, ac && `AC ${ac}`].filter(Boolean).join(' · ');
}

export interface Bonus {
  bonus: number;
  proficient: boolean;
}

/**
 * What the stat block says, else the plain modifier. Many stat blocks list all six saves, so one that
 * is no more than the modifier has no proficiency in it.
 */
export function saveBonus(block: StatBlock, ability: AbilityKey): Bonus {
  return bonusOf(block, ability, block.saves, (name) => name.startsWith(ability));
}

export function skillBonus(block: StatBlock, skill: string, ability: AbilityKey): Bonus {
  return bonusOf(block, ability, block.skills, (name) => name === skill.toLowerCase());
}

function bonusOf(
  block: StatBlock,
  ability: AbilityKey,
  list: string,
  isIt: (name: string) => boolean,
): Bonus {
  const modifier = abilityModifier(block[ability]);
  const bonus = bonusIn(list, isIt) ?? modifier;
  return { bonus, proficient: bonus !== modifier };
}

/** Finds an entry such as "Dex +5" or "Sleight of Hand −1". */
function bonusIn(list: string, isIt: (name: string) => boolean): number | null {
  for (const [, name = '', sign, digits] of list.matchAll(/([a-z'’ ]+?)\s*([+\-−])\s*(\d+)/gi)) {
    if (!isIt(name.trim().toLowerCase())) continue;
    return sign === '+' ? Number(digits) : -Number(digits);
  }
  return null;
}

/** Advantage or Disadvantage on every check with a skill. */
export type SkillMark = 'A' | 'D' | null;
const MARK_IN_PASSIVE = { A: 5, D: -5 };

/** What someone notices without trying; a stat block can state a passive Perception of its own. */
export function passiveScore(block: StatBlock, skill: Skill, mark: SkillMark = null): number {
  const { ability } = SKILLS.find(({ name }) => name === skill)!;
  const plain = 10 + skillBonus(block, skill, ability).bonus;
  const found = skill === 'Perception' && /passive perception\D*(\d+)/i.exec(block.senses);
  const stated = found ? Number(found[1]) : plain;
  const marked = mark ? MARK_IN_PASSIVE[mark] : 0;
  // A number from a printed sheet can have it in it already.
  const isCounted = marked > 0 ? stated >= plain + marked : stated <= plain + marked;
  return marked && !isCounted ? stated + marked : stated;
}
