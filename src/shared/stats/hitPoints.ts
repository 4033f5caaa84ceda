import { leadingNumber, wholeWithin } from '@shared/basics/numbers';
import type { Attributes } from '@shared/cards/cards';
import { type CharacterClass, CLASS_DIE, classesOf, levelOf } from '@shared/store/characters';
import { abilityModifier, type StatBlock } from '@shared/store/statBlock';
import { diceWithBonus } from './dice';

export interface HitPoints {
  current: number;
  temp: number;
  /** null where the stat block tells none. */
  max: number | null;
}

/** A creature without current hit points has all of them. */
export function hitPointsOf(attributes: Attributes, block: StatBlock | null): HitPoints {
  const max = leadingNumber(block?.hp ?? '');
  const { current_hp, temp_hp } = attributes;
  return {
    current: typeof current_hp === 'number' ? current_hp : (max ?? 0),
    temp: typeof temp_hp === 'number' ? temp_hp : 0,
    max,
  };
}

/** Half of the hit points or less is "hurt", a quarter or less "low"; null above that, or unknown. */
export function woundOf(current: number | null, max: number | null): 'hurt' | 'low' | null {
  if (current === null || !max || current > max / 2) return null;
  return current > max / 4 ? 'hurt' : 'low';
}

/** What is left after damage: temporary hit points go first. */
export function afterDamage(current: number, temp: number, amount: number) {
  const absorbed = Math.min(temp, amount);
  return { current: Math.max(0, current - (amount - absorbed)), temp: temp - absorbed };
}

/** Healing ends at the maximum, and never takes any away. */
export function applyHpChange(
  current: number,
  temp: number,
  max: number | null,
  amount: number,
  heal: boolean,
): { current_hp: number; temp_hp: number } {
  if (heal) {
    const healed = Math.min(max ?? Number.POSITIVE_INFINITY, current + amount);
    return { current_hp: Math.max(current, healed), temp_hp: temp };
  }
  const left = afterDamage(current, temp, amount);
  return { current_hp: left.current, temp_hp: left.temp };
}

/** What is stored with new hit points: whoever has some again is done with death saves. */
export function hpPatch(attributes: Attributes, current_hp: number): Attributes {
  const isBack = current_hp > 0 && attributes.death_saves;
  return isBack ? { current_hp, death_saves: null } : { current_hp };
}

export interface HitDiceInfo {
  total: number;
  /** "5d10 + 2d8" */
  dice: string;
  /** Nothing tells the die: a d8 stands for it. */
  guessed?: true;
}

/** The dice in the text count, else those of the classes, else a d8 a level. */
export function hitDice(
  text: string,
  classes: readonly CharacterClass[],
  level: number,
): HitDiceInfo {
  const written = [...text.matchAll(/(\d+)\s*d\s*(\d+)/gi)].map(([, count, die]) => ({
    count: Number(count),
    die: Number(die),
  }));
  const parts = written.length > 0 ? written : classDice(classes);
  if (parts.length === 0 && level > 0) return { total: level, dice: `${level}d8`, guessed: true };
  return {
    total: parts.reduce((sum, { count }) => sum + count, 0),
    dice: parts.map(({ count, die }) => `${count}d${die}`).join(' + '),
  };
}

function classDice(classes: readonly CharacterClass[]) {
  return classes.flatMap(({ name, level }) => {
    const die = CLASS_DIE[name.trim().toLowerCase()];
    return die && level > 0 ? [{ count: level, die }] : [];
  });
}

/** A card's hit dice, and how many of them are left. */
export function hitDiceOf(
  attributes: Attributes,
  block: StatBlock | null,
): HitDiceInfo & { left: number } {
  const text = block?.hitDice || block?.hp || '';
  const info = hitDice(text, classesOf(attributes), levelOf(attributes));
  return { ...info, left: info.total - wholeWithin(attributes.hit_dice_used, 0, info.total) };
}

/** The dice of a stat block with what is added to them, but not "5d10 + 2d8". */
const DICE_AND_BONUS = /(\d+d\d+)\s*([+\-−])\s*(\d+)(?![\dd])/i;

/**
 * What the rules make of hit points with another Constitution: each hit die gives as much more or less as
 * the modifier does. Null where nothing changes, or nobody knows how many dice there are.
 */
export function withConstitution(
  attributes: Attributes,
  block: StatBlock,
  score: number,
): { gain: number; max: number; fields: Pick<StatBlock, 'hp' | 'hitDice'> } | null {
  const gain =
    (abilityModifier(score) - abilityModifier(block.con)) * hitDiceOf(attributes, block).total;
  const before = leadingNumber(block.hp);
  if (gain === 0 || before === null) return null;
  const max = Math.max(1, before + gain);
  const moved = (text: string) =>
    text.replace(DICE_AND_BONUS, (_, dice, sign, bonus) =>
      diceWithBonus(dice, Number(bonus) * (sign === '+' ? 1 : -1) + gain),
    );
  const hp = moved(block.hp.replace(/-?\d+/, String(max)));
  return { gain, max, fields: { hp, hitDice: moved(block.hitDice) } };
}

/** Death saving throws: successes and failures, up to three each. */
export function deathSavesOf(attributes: Attributes): { s: number; f: number } {
  const saves = Object(attributes.death_saves) as Record<string, unknown>;
  return { s: wholeWithin(saves.s, 0, 3), f: wholeWithin(saves.f ?? 0, 0, 3) };
}
