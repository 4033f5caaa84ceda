import { formatModifier, leadingNumber } from '@shared/basics/numbers';
import type { StatBlock } from '@shared/store/statBlock';
import { macroAfter } from './abilityTexts';
import { type RatingFigures, ratingFigures } from './challengeRatings';
import { averageOf, readDice } from './dice';
import { followProficiency, movedSenses } from './saveTexts';

export interface AbilityTexts {
  name: string;
  description: string;
  macroText: string;
}

export interface Creature<Ability extends AbilityTexts = AbilityTexts> {
  statblock: StatBlock;
  abilities: readonly Ability[];
}

/**
 * Makes a creature as strong as its new challenge rating says, in every number and every text. It never
 * gets more hit points or damage than creatures of that rating have; whoever had more before keeps them
 * when it is raised.
 */
export function scaleToCr<Ability extends AbilityTexts>(
  { statblock: block, abilities }: Creature<Ability>,
  targetCr: string,
): Creature<Ability> {
  const from = ratingFigures(block.cr);
  if (!from) throw new Error('Set the challenge rating first');
  const to = ratingFigures(targetCr);
  if (!to) throw new Error(`Unknown challenge rating ${targetCr}`);
  if (from.damage === to.damage) return { statblock: block, abilities };

  const change = changeBetween(from, to, attacksPerRound(block, abilities));
  const statblock = {
    ...block,
    cr: targetCr,
    ...scaledHitPoints(block, from.hp, to.hp),
    ac: scaledArmor(block.ac, change.ac),
    ...followProficiency(block, change.proficiency),
    traits: block.traits.map(({ name, desc }) => ({
      name,
      desc: scaledText(desc, change, diceFor(desc, change)),
    })),
  };
  return {
    statblock: { ...statblock, senses: movedSenses(block, statblock) },
    abilities: abilities.map((ability) => scaledAbility(ability, change)),
  };
}

function scaledAbility<Ability extends AbilityTexts>(ability: Ability, change: Change): Ability {
  const { description: before, macroText } = ability;
  const dice = diceFor(before.match(AVERAGE_AND_DICE) ? before : macroText, change);
  const description = scaledText(before, change, dice);
  const macro = macroAfter(ability, description) ?? scaledMacro(macroText, change, dice);
  return { ...ability, description, macroText: macro };
}

interface Change extends Omit<RatingFigures, 'hp' | 'damage'> {
  isRaised: boolean;
  /** How many times the damage it does. */
  damageRatio: number;
  /** What creatures of the new rating do in a round. */
  damagePerRound: number;
  attacksPerRound: number;
}

const changeBetween = (from: RatingFigures, to: RatingFigures, attacks: number): Change => ({
  proficiency: to.proficiency - from.proficiency,
  ac: to.ac - from.ac,
  attack: to.attack - from.attack,
  saveDc: to.saveDc - from.saveDc,
  isRaised: to.damage > from.damage,
  damageRatio: to.damage / from.damage,
  damagePerRound: to.damage,
  attacksPerRound: attacks,
});

const COUNTS = ['one', 'two', 'three', 'four', 'five', 'six'];

/** As its Multiattack says: "One Bite attack and two Claw attacks. …" */
function attacksPerRound({ traits }: StatBlock, abilities: readonly AbilityTexts[]): number {
  const isMulti = ({ name }: { name: string }) => /^multiattack/i.test(name);
  const text = abilities.find(isMulti)?.description ?? traits.find(isMulti)?.desc ?? '';
  const [usual = ''] = text.toLowerCase().split(/\.|, or /, 1);
  const counts = usual.split(/\W+/).map((word) => COUNTS.indexOf(word) + 1);
  return Math.max(
    1,
    counts.reduce((sum, count) => sum + count, 0),
  );
}

/** "7 (1d8 + 3)" */
const AVERAGE_AND_DICE = /(\d+) \((\d+)d(\d+)(?:\s*([+\-−])\s*(\d+))?\)/gi;
const ATTACK_BONUS = /(?<=Attack Roll:\s*)[+-]\d+|[+-]\d+(?= to hit)/g;
const SAVE_DC = /(?<=DC )\d+/g;

type DiceCount = (count: number) => number;

function scaledText(text: string, change: Change, dice: DiceCount): string {
  return text
    .replace(AVERAGE_AND_DICE, (_, _average, before, die, sign, bonus) => {
      const count = dice(Number(before));
      const average = Math.max(1, averageOf(count, Number(die)) + signed(sign, bonus));
      return `${average} (${count}d${die}${sign ? ` ${sign} ${bonus}` : ''})`;
    })
    .replace(ATTACK_BONUS, (bonus) => formatModifier(Number(bonus) + change.attack))
    .replace(SAVE_DC, (dc) => String(Number(dc) + change.saveDc));
}

const signed = (sign = '+', digits = '0') => Number(digits) * (sign === '+' ? 1 : -1);

/** Macros write a bonus that has fallen below 0 as "1d20+-1", or as "1d20-1". */
const MACRO_ATTACK = /1d20\s*(\+\s*-|[+\-−])\s*(\d+)/g;
const MACRO_ROLL = /(?<=\[\[)(?!1d20)(\d+)(?=d\d+)/gi;

function scaledMacro(macro: string, change: Change, dice: DiceCount): string {
  const rolls = macro
    .replace(MACRO_ATTACK, (_, sign, bonus) => `1d20+${signed(sign, bonus) + change.attack}`)
    .replace(MACRO_ROLL, (count) => String(dice(Number(count))));
  return scaledText(rolls, change, dice);
}

/** Damage as texts and macros tell it: "7 (1d8 + 3", "[[1d8+3". */
const DAMAGE = /(?:\d+ \(|\[\[)(?!1d20)(\d+)d(\d+)(?:\s*([+\-−])\s*(\d+))?/gi;

/** How many dice become of those in one attack: no more than its share of a round's damage. */
function diceFor(text: string, change: Change): DiceCount {
  const { isRaised, damageRatio, damagePerRound } = change;
  const { rolled, fixed } = damageIn(text);
  const isAttack = /attack roll|to hit/i.test(text);
  const most = damagePerRound / (isAttack ? change.attacksPerRound : 1);
  const mostRatio = (most - fixed) / rolled;
  return (count) => {
    const scaled = Math.min(Math.round(count * damageRatio), Math.floor(count * mostRatio));
    return Math.max(isRaised ? count : 1, scaled);
  };
}

/** What the dice in a text roll on average, and what is added to them. */
function damageIn(text: string): { rolled: number; fixed: number } {
  let [rolled, fixed] = [0, 0];
  for (const [, count, die, sign, bonus] of text.matchAll(DAMAGE)) {
    rolled += (Number(count) * (Number(die) + 1)) / 2;
    fixed += signed(sign, bonus);
  }
  return { rolled, fixed };
}

/** Of everything it can do, each once. */
export function averageDamage({ statblock, abilities }: Creature): number {
  const texts = [...statblock.traits.map((t) => t.desc), ...abilities.map((a) => a.description)];
  return texts.map(damageIn).reduce((sum, { rolled, fixed }) => sum + rolled + fixed, 0);
}

/** The dice decide where there are some, also those that stand behind the number: "45 (6d8 + 18)". */
function scaledHitPoints(
  { hp, hitDice }: StatBlock,
  from: number,
  to: number,
): Pick<StatBlock, 'hp' | 'hitDice'> {
  const before = leadingNumber(hp);
  if (before === null) return { hp, hitDice };
  const most = Math.max(1, Math.floor(to), to > from ? before : 0);
  const scaled = Math.min(most, Math.max(1, Math.round((before * to) / from)));
  const dice = readDice(hitDice.trim() || (/\((.+)\)/.exec(hp)?.[1] ?? ''));
  if (!dice || dice.count === 0) return { hp: String(scaled), hitDice };

  const bonusOf = (count: number) => Math.round((dice.bonus / dice.count) * count);
  const averageHp = (count: number) => Math.max(1, averageOf(count, dice.die) + bonusOf(count));
  let count = Math.max(1, Math.round((dice.count * to) / from));
  while (count > 1 && averageHp(count) > most) count--;
  const bonus = bonusOf(count);
  const plus = bonus === 0 ? '' : ` ${bonus > 0 ? '+' : '-'} ${Math.abs(bonus)}`;
  // A number that never came from its dice doesn't begin to.
  const isRolled = averageHp(dice.count) === before;
  return {
    hp: String(isRolled ? averageHp(count) : scaled),
    hitDice: `${count}d${dice.die}${plus}`,
  };
}

function scaledArmor(ac: string, change: number): string {
  const before = leadingNumber(ac);
  return before === null ? ac : String(Math.max(5, before + change));
}
