import { type ExchangeRates, type ModelPrice, money } from './prices';
import type { AiKind } from './services';

/**
 * The tokens of a question and its answer, as they usually are: a real one can be half or twice as long. A
 * picture has one price, whatever the service is told.
 */
export type AskedSize = { sent: number; received: number } | 'picture';

/** The blank fields of a card: by this, services are compared. */
export const FILLED_CARD = { sent: 1200, received: 600 };

/** Whom a question of this size goes to. */
export const kindOfSize = (size: AskedSize): AiKind => (size === 'picture' ? 'image' : 'text');

const TOKENS_PRICED = 1_000_000;
const HALF_A_CENT = 0.005;

/** US dollars; null while no price is known. */
export function costOf(price: ModelPrice | null, size: AskedSize): number | null {
  if (!price) return null;
  if ('picture' in price) return size === 'picture' ? price.picture : null;
  if (size === 'picture') return null;
  return (size.sent * price.in + size.received * price.out) / TOKENS_PRICED;
}

/** "US$0.01", on a button or in a list. */
export function shortCost(dollars: number | null, isLocal = false): string {
  if (isLocal || dollars === 0) return 'free';
  if (dollars === null) return 'type its price';
  return dollars < HALF_A_CENT
    ? 'under US$0.01'
    : money([dollars, dollars], { cad: 1, eur: 1 }).split(' · ')[0]!;
}

/** "about US$0.12", and the same in other currencies where there is more than a cent to tell. */
export function aboutCost(
  dollars: number | null,
  rates: ExchangeRates,
  isLocal = false,
): { main: string; others: string } {
  const main = shortCost(dollars, isLocal);
  if (isLocal || !dollars || dollars < HALF_A_CENT) return { main, others: '' };
  const [, ...others] = money([dollars, dollars], rates).split(' · ');
  return { main: `about ${main}`, others: ` · ${others.join(' · ')}` };
}
