import { crForXp } from '@shared/stats/challengeRatings';
import {
  DIFFICULTIES,
  type Difficulty,
  encounterBudget,
  type Rating,
  rateEncounter,
} from '../budgets';
import type { CombatantInfo } from './fightView';
import type { CombatState } from './state';

/** How those who still stand weigh against each other. */
export interface Balance {
  foes: { cr: string; xp: number; count: number };
  party: { cr: string; count: number; level: number };
  rating: Rating;
  budgets: Record<Difficulty, number>;
  /** Percent of the bar, which ends at one and a half times the High budget. */
  fill: number;
  marks: { difficulty: Difficulty; at: number }[];
}

/** Null when nobody stands. */
export function balanceOf(
  { combatants }: Pick<CombatState, 'combatants'>,
  info: Readonly<Record<string, Pick<CombatantInfo, 'cr' | 'level'>>>,
): Balance | null {
  const standing = combatants
    .filter(({ out }) => !out)
    .map(({ side, entityId }) => ({ side, card: info[entityId ?? ''] }));
  const foes = standing.filter(({ side }) => side === 'foe');
  const party = standing.filter(({ side }) => side === 'party');
  if (foes.length + party.length === 0) return null;

  const levels = party.map(({ card }) => card?.level ?? 1);
  const sum = levels.reduce((all, level) => all + level, 0);
  const level = Math.round(sum / party.length) || 1;
  const size = Math.max(1, party.length);
  const creatures = foes.map(({ card }) => ({ cr: card?.cr ?? '', count: 1 }));
  const { totalXp, budgets, rating } = rateEncounter(creatures, level, size);
  const end = 1.5 * budgets.high;
  const at = (xp: number) => Math.min(100, (xp / end) * 100);
  return {
    foes: { cr: crForXp(totalXp), xp: totalXp, count: foes.length },
    party: { cr: crForXp(encounterBudget(level, size, 'high')), count: party.length, level },
    rating,
    budgets,
    fill: Math.round(at(totalXp)),
    marks: DIFFICULTIES.map((difficulty) => ({ difficulty, at: at(budgets[difficulty]) })),
  };
}
