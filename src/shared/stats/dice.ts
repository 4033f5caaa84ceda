interface Dice {
  count: number;
  die: number;
  bonus: number;
}

/** Reads "6d8 + 18"; null for a text that is anything else as well. */
export function readDice(text: string): Dice | null {
  const parts = /^(\d+)d(\d+)(?:\s*([+\-−])\s*(\d+))?$/i.exec(text.trim());
  if (!parts) return null;
  const [, count, die, sign, bonus = 0] = parts;
  return {
    count: Number(count),
    die: Number(die),
    bonus: sign && sign !== '+' ? -Number(bonus) : Number(bonus),
  };
}

/** "1d8 + 3", "1d8 − 1", "1d8" */
export function diceWithBonus(dice: string, bonus: number): string {
  if (bonus === 0) return dice;
  return `${dice} ${bonus > 0 ? '+' : '−'} ${Math.abs(bonus)}`;
}

/** What so many dice roll on average, rounded down. */
export const averageOf = (count: number, die: number): number =>
  Math.floor((count * (die + 1)) / 2);

/** What bare dice roll on average; null for a text that is no bare dice. */
export function averageRoll(dice: string, bonus = 0): number | null {
  const parts = /^(\d+)d(\d+)$/i.exec(dice.trim());
  if (!parts) return null;
  return Math.max(0, averageOf(Number(parts[1]), Number(parts[2])) + bonus);
}
