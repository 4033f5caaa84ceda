import { upperFirst } from '@shared/basics/upperFirst';
import type { SpellDamage, SpellRoll, SrdSpell } from '@shared/rulebooks/srd';
import { DAMAGE_TYPES } from '@shared/stats/damageTypes';

/* What a spell rolls from a higher slot, or in the hands of a more powerful caster. */

/** At these levels of its caster a cantrip grows. */
const CANTRIP_LEVELS = [5, 11, 17];

/** How often a spell has grown: `level` is that of the slot, or of whoever casts a cantrip. */
export const growth = (spellLevel: number, level: number): number =>
  spellLevel === 0
    ? CANTRIP_LEVELS.filter((step) => level >= step).length
    : Math.max(0, level - spellLevel);

/** The dice of a spell that has grown so often: "8d6" and "1d6" twice are "10d6", "70" and "10" are "90". */
export function grownDice({ dice, more }: SpellRoll, steps: number): string {
  const [, count, die = '', rest = ''] = /^(\d+)(d\d+)?(.*)$/.exec(dice) ?? [];
  if (!more || !count) return dice;
  const isSameDie = more.endsWith(die) && more.includes('d') === (die !== '');
  return isSameDie
    ? `${Number(count) + steps * Number.parseInt(more, 10)}${die}${rest}`
    : [dice, ...Array<string>(steps).fill(more)].join(' + ');
}

/** "Radiant or Necrotic"; "" where more are to choose from than a line has room for. */
export const typeWords = ({ types }: SpellDamage): string =>
  types.length > 2 ? '' : types.join(' or ');

type Rolls = Pick<SrdSpell, 'level' | 'damage' | 'healing' | 'shots'>;

/** "5d6 Fire + 5d6 Radiant", "2 × 1d10 Force", "2d8 + modifier"; a single kind can go without its name. */
export function rollWords(
  { level: own, damage, healing, shots }: Rolls,
  level: number,
  isBare = false,
): string {
  const steps = growth(own, level);
  const words = (roll: SpellRoll, type = '') =>
    `${grownDice(roll, steps)}${roll.modifier ? ' + modifier' : ''} ${type}`.trim();
  const isNamed = damage.length > 1 || !isBare;
  const parts = damage.map((part) => words(part, isNamed ? typeWords(part) : ''));
  if (healing) parts.push(words(healing));
  const count = shots ? shots + steps : 1;
  return `${count > 1 ? `${count} × ` : ''}${parts.join(' + ')}`;
}

/** "17 (5d6) Fire damage plus 4 (1d8) Cold damage", as a sheet tells it */
const TOLD = /\b\d+ \(\d+d\d+[^)]*\)(?:[^.()]*? plus \d+ \(\d+d\d+[^)]*\))*/;

/**
 * The same as the sheet of its caster has it: with the modifier, and with dice that the game master
 * changed there. A sheet that tells less than the spell has is an old one.
 */
export function sheetRolls(text: string, spell: Rolls): Rolls {
  const told = Array.from(
    (TOLD.exec(text)?.[0] ?? '').matchAll(/\(([^)]*)\)/g),
    ([, dice]) => dice!,
  );
  const { damage, healing, level } = spell;
  const rolls = [...damage, ...(healing ? [healing] : [])];
  if (told.length === 0 || told.length < rolls.length) return spell;
  const asTold = <Roll extends SpellRoll>(roll: Roll, at: number): Roll => ({
    ...roll,
    dice: told[at]!,
    // A cantrip has grown there already.
    more: level === 0 ? '' : roll.more,
    modifier: false,
  });
  return {
    ...spell,
    damage: damage.map(asTold),
    healing: healing && asTold(healing, damage.length),
  };
}

const TYPE = `(${DAMAGE_TYPES.join('|')})`;
const DICE = '(\\d+d\\d+(?:\\s*\\+\\s*\\d+)?)\\)?';
const DAMAGE = new RegExp(
  `${DICE}\\s+${TYPE}(?:\\s+or\\s+${TYPE})?\\s+damage(?:,?\\s+(?:and|plus)\\s+(?:\\d+\\s+\\()?${DICE}\\s+${TYPE}\\s+damage)?`,
  'i',
);

/** The first damage that a text deals, in all its parts. */
export function damageInText(text: string): SpellDamage[] {
  const [, dice, type, other, secondDice, secondType] = DAMAGE.exec(text) ?? [];
  if (!dice) return [];
  const part = (roll: string, types: (string | undefined)[]): SpellDamage => ({
    dice: roll,
    types: types.flatMap((type) => (type ? [upperFirst(type.toLowerCase())] : [])),
  });
  return [part(dice, [type, other]), ...(secondDice ? [part(secondDice, [secondType])] : [])];
}
