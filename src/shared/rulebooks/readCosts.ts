import { costOf } from '@shared/ai/costs';
import { type CostRange, type ExchangeRates, fmtRange } from '@shared/ai/prices';
import type { AiPriceView } from '@shared/ai/requests';

/** What a question to an AI sends and gets back. */
export interface Tokens {
  sent: number;
  received: number;
}

/** Tokens are counted while nobody knows the price. */
export type CostUnit = 'usd' | 'tokens';

/** What every question that reads a book begins with. */
const ASKED = 405;

/*
 * How much there is to send and to read, for a text of this many letters.
 */

export const checkSize = (letters: number): Tokens => ({
  sent: ASKED + 150 + letters / 3.5,
  received: letters / 3,
});

export const rulesSize = (letters: number): Tokens => ({
  sent: ASKED + 100 + (letters + 1000) / 4,
  received: Math.min(8000, letters / 8),
});

/** A creature, and a page of a scanned book, from their pictures. */
export const CREATURE_PICTURE: Tokens = { sent: 1305, received: 1000 };
export const PAGE_PICTURE: Tokens = { sent: 1900, received: 1500 };

export const NO_TOKENS: Tokens = { sent: 0, received: 0 };

export const sumOf = (sizes: readonly Tokens[]): Tokens =>
  sizes.reduce(
    (sum, { sent, received }) => ({
      sent: sum.sent + sent,
      received: sum.received + received,
    }),
    NO_TOKENS,
  );

/** US dollars for a million tokens; null while no price is known. */
function textPrice({ value, local }: AiPriceView): { in: number; out: number } | null {
  if (local) return { in: 0, out: 0 };
  return value && 'in' in value ? value : null;
}

export const unitOf = (price: AiPriceView): CostUnit => (textPrice(price) ? 'usd' : 'tokens');

/** What that many tokens cost: an amount of dollars, or the tokens themselves. */
export function costIn(unit: CostUnit, { sent, received }: Tokens, price: AiPriceView): number {
  if (unit === 'tokens') return sent + received;
  return costOf(textPrice(price), { sent, received }) ?? 0;
}

/** What it may cost, from the least to the most. */
export function estimated(size: Tokens, price: AiPriceView): CostRange {
  const unit = unitOf(price);
  const cost = costIn(unit, size, price);
  return unit === 'usd'
    ? [0.7 * cost, 1.5 * cost]
    : [Math.round(0.8 * cost), Math.round(1.4 * cost)];
}

/** "US$0.37–0.78", and the same in other currencies where there are any. */
export function costWords(
  range: CostRange,
  unit: CostUnit,
  rates?: ExchangeRates,
): { main: string; others: string } {
  const [main, ...others] = fmtRange(range, unit, rates).split(' · ');
  return { main: main!, others: others.join(' · ') };
}

/** "US$0.07", or "nothing" */
export const spentWords = (amount: number, unit: CostUnit): string =>
  amount === 0 ? 'nothing' : costWords([amount, amount], unit).main;
