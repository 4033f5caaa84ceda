import { FIGHT_LIMITS } from '@shared/combat/fight/state';

/** How many rounds a text names; null for until it is removed. */
export function roundsIn(text: string): number | null {
  const rounds = Math.round(Number(text));
  return rounds > 0 && rounds <= FIGHT_LIMITS.rounds ? rounds : null;
}
