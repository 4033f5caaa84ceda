import type { DamagePart, Hit } from './damage';
import { FIGHT_LIMITS } from './state';

const SUM = /^\s*\+?\s*\d+(?:\s*[+\-−]\s*\d+)*\s*$/;

/** The numbers of a sum, as it is typed at the table: "5+4". Null when it is none, or comes to no amount. */
export function numbersIn(text = ''): number[] | null {
  if (!SUM.test(text)) return null;
  const numbers = text
    .replaceAll(/\s/g, '')
    .replaceAll('−', '-')
    .match(/[+-]?\d+/g)!
    .map(Number);
  const amount = sumOf(numbers);
  return amount >= 0 && amount <= FIGHT_LIMITS.hp ? numbers : null;
}

/** The amount that a text holds: "5+4" is 9. */
export function amountIn(text?: string): number | null {
  const numbers = numbersIn(text);
  return numbers && sumOf(numbers);
}

const sumOf = (numbers: readonly number[]) => numbers.reduce((sum, number) => sum + number, 0);

/**
 * A typed hit: "20+6" with slashing and fire has two parts. The types are those of its numbers in turn; a
 * number without one is of the same kind as that before it.
 */
export function hitIn(text: string | undefined, types: readonly DamagePart['type'][]): Hit | null {
  const numbers = numbersIn(text);
  if (!numbers) return null;
  const amounts = new Map<DamagePart['type'], number>();
  let type: DamagePart['type'] = '';
  numbers.forEach((number, at) => {
    type = types[at] || type;
    amounts.set(type, (amounts.get(type) ?? 0) + number);
  });
  return [...amounts].map(([type, amount]) => ({ type, amount: Math.max(0, amount) }));
}
