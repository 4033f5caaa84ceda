import { act, say } from '@renderer/store/useWindow';
import { signed, typedNumber } from './signed';

const MOST_HP = 100_000;

/**
 * What a typed text does to hit points: "−4" takes away, "+4" gives back, "4" is what is left, and
 * "4/17" says of how many.
 */
export type TypedHp = { by: number } | { to: number; max?: number };

export function typedHp(text: string): TypedHp | null {
  const [, left, most] = /^\s*(\d+)\s*\/\s*(\d+)\s*$/.exec(text) ?? [];
  if (most) {
    const max = Math.min(MOST_HP, Number(most));
    return { to: Math.min(max, Number(left)), max };
  }
  const number = typedNumber(text);
  if (number === null) return null;
  const within = Math.max(-MOST_HP, Math.min(MOST_HP, number));
  return /^\s*[+−-]/.test(text) ? { by: within } : { to: within };
}

/** For a field's `accept`: a change keeps its sign, and nobody is left with more than the maximum. */
export function acceptHp(text: string, max: number | null): string | null {
  const typed = typedHp(text);
  if (!typed) return null;
  if ('by' in typed) return signed(typed.by);
  if (typed.max !== undefined && typed.max !== max) return `${typed.to}/${typed.max}`;
  return String(Math.min(typed.to, max ?? MOST_HP));
}

/** Deals damage (below 0) or heals, and says what the rules ask for now. */
export async function changeHp(entityId: string, by: number): Promise<unknown> {
  const due = await act('party:changeHp', { entityId, by });
  if (due) say(due);
  return due;
}

/** Stores it for a player character. */
export async function storeHp(entityId: string, text: string): Promise<unknown> {
  const typed = typedHp(text);
  if (!typed) return null;
  return 'by' in typed
    ? changeHp(entityId, typed.by)
    : act('party:setHp', { entityId, hp: typed.to, max: typed.max });
}
