import { typedDecimal } from '@shared/basics/numbers';
import { withCommas } from '@shared/basics/withCommas';
import type { Attributes } from '@shared/cards/cards';

/** All prices are whole copper pieces; a price scale is in percent, 100 being the usual price. */
export const PRICE_STEPS = [
  { pct: 80, word: 'Cheap' },
  { pct: 100, word: 'Fair' },
  { pct: 120, word: 'High' },
  { pct: 150, word: 'Very high' },
] as const;

/** A place's own price scale. */
export function placePct(attributes: Attributes): number {
  const pct = attributes.price_scale;
  return typeof pct === 'number' && pct > 0 ? pct : 100;
}

/** "High (× 1.2)"; a scale between the steps is "× 1.35". */
export function priceWord(pct: number): string {
  const factor = `× ${Math.round(pct) / 100}`;
  const step = PRICE_STEPS.find((named) => named.pct === pct);
  return step ? `${step.word} (${factor})` : factor;
}

export function scaledPrice(cp: number, campaignPct: number, buildingPct: number): number {
  return Math.round((cp * campaignPct * buildingPct) / 10_000);
}

/** 150 reads "1 gp 5 sp"; a stored price that is no number reads empty. */
export function formatPrice(cp: number): string {
  const copper = Math.max(0, Math.round(cp));
  if (Number.isNaN(copper)) return '';
  const coins = [
    [Math.floor(copper / 100), 'gp'],
    [Math.floor(copper / 10) % 10, 'sp'],
    [copper % 10, 'cp'],
  ] as const;
  const parts = coins
    .filter(([count]) => count > 0)
    .map(([count, coin]) => `${withCommas(count)} ${coin}`);
  return parts.join(' ') || '0 cp';
}

const COINS = { pp: 1_000, gp: 100, ep: 50, sp: 10, cp: 1 };

/** In copper pieces: "2 sp 5 cp" is 25, a bare 5 is gold. Null where the text holds no price. */
export function parsePrice(text: string): number | null {
  const typed = text.trim().toLowerCase();
  const inGold = /^[\d.,]+$/.test(typed) ? `${typed} gp` : typed;
  const parts = [...inGold.matchAll(/([\d.,]*\d)\s*([pgesc]p)/g)];
  if (parts.length === 0) return null;
  const worth = parts.map(
    ([, count, coin]) => (typedDecimal(count!) ?? Number.NaN) * COINS[coin as keyof typeof COINS],
  );
  const sum = Math.round(worth.reduce((sum, part) => sum + part));
  return Number.isNaN(sum) ? null : sum;
}
