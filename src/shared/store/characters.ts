import { isRecord } from '@shared/basics/isRecord';
import { wholeWithin } from '@shared/basics/numbers';
import type { Attributes } from '@shared/cards/cards';
import {
  ABILITY_KEYS,
  type AbilityKey,
  abilityModifier,
  crToNumber,
  passiveScore,
  proficiencyBonus,
  type Skill,
  type SkillMark,
  type StatBlock,
} from './statBlock';

/** The hit die of each class, by its lower-case name. */
export const CLASS_DIE: Readonly<Record<string, number>> = {
  barbarian: 12,
  fighter: 10,
  paladin: 10,
  ranger: 10,
  bard: 8,
  cleric: 8,
  druid: 8,
  monk: 8,
  rogue: 8,
  warlock: 8,
  sorcerer: 6,
  wizard: 6,
};

/** The character fields that an imported sheet may set. */
export const CHAR_ATTRS = {
  inspiration: 'Heroic Inspiration',
  uses: 'Limited uses',
  skill_adv: 'Advantage on skills',
  initiative: 'Initiative',
  prof_bonus: 'Proficiency bonus',
  spell_bonus: 'Spell bonus (save DC and attack, from items)',
  temp_hp: 'Temporary hit points',
  xp: 'Experience points',
  exhaustion: 'Exhaustion',
} as const;

export interface CharacterClass {
  name: string;
  subclass: string;
  level: number;
}

export function classesOf(attributes: Attributes): CharacterClass[] {
  return objectsIn(attributes.classes).map(({ name, subclass, level }) => ({
    name: String(name ?? ''),
    subclass: String(subclass ?? ''),
    level: wholeWithin(level, 0, 20),
  }));
}

export function levelOf(attributes: Attributes): number {
  return wholeWithin(Number.parseInt(String(attributes.level), 10), 0, 20);
}

/** Something that can be used so often between two rests. */
export interface LimitedUse {
  name: string;
  max: number;
  used: number;
  reset: 'short' | 'long';
}

export function usesOf(attributes: Attributes): LimitedUse[] {
  return objectsIn(attributes.uses).map(({ name, max: most, used, reset }) => {
    const max = wholeWithin(most, 0, 99);
    return {
      name: String(name ?? ''),
      max,
      used: wholeWithin(used, 0, max),
      reset: reset === 'short' ? 'short' : 'long',
    };
  });
}

export function skillMark({ skill_adv: marks }: Attributes, skill: Skill): SkillMark {
  const mark = isRecord(marks) ? marks[skill] : null;
  return mark === 'A' || mark === 'D' ? mark : null;
}

/** What somebody notices without trying: Advantage on the skill is worth 5. */
export const passiveOf = (attributes: Attributes, block: StatBlock, skill: Skill): number =>
  passiveScore(block, skill, skillMark(attributes, skill));

/** The game master's choice, else the best of the three mental abilities. */
export function castingAbility(attributes: Attributes, block: StatBlock): AbilityKey {
  const chosen = ABILITY_KEYS.find((key) => key === attributes.spell_ability);
  if (chosen) return chosen;
  const mental: AbilityKey[] = ['int', 'cha', 'wis'];
  return mental.reduce((best, key) => (block[key] > block[best] ? key : best));
}

/** What a caster's spells go by, without the proficiency bonus. */
export function castingNumbers(attributes: Attributes, block: StatBlock) {
  const ability = castingAbility(attributes, block);
  const { spell_bonus } = attributes;
  return {
    ability,
    modifier: abilityModifier(block[ability]),
    /** From magic items. */
    bonus: typeof spell_bonus === 'number' ? spell_bonus : 0,
  };
}

export interface Proficiency {
  /** What counts: the game master's own bonus, else the one that the level or rating gives. */
  prof: number | null;
  auto: number | null;
  own: number | null;
}

/** Player characters go by their level, everyone else by their challenge rating. */
export function profFor(
  type: string,
  attributes: Attributes,
  block: StatBlock | null,
): Proficiency {
  const own = typeof attributes.prof_bonus === 'number' ? attributes.prof_bonus : null;
  const rank = type === 'PC' ? levelOf(attributes) || null : crToNumber(block?.cr ?? '');
  const auto = rank === null ? null : proficiencyBonus(rank);
  return { prof: own ?? auto, auto, own };
}

function objectsIn(value: unknown): Attributes[] {
  return Array.isArray(value) ? value.filter(isRecord) : [];
}

/** Of a character's spells. */
export function spellSaveDc(attributes: Attributes, block: StatBlock): number {
  const { modifier, bonus } = castingNumbers(attributes, block);
  return 8 + (profFor('PC', attributes, block).prof ?? 2) + modifier + bonus;
}
