import { crForXp } from '@shared/stats/challengeRatings';
import { DIFFICULTIES, type Difficulty, partyBudget, type Rating, rateEncounter } from '../budgets';
import type { CombatantInfo } from './fightView';
import { ratingNow } from './lair';
import { wholeCreatures } from './splitting';
import type { Combatant, CombatState } from './state';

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
  factor = 1,
): Balance | null {
  const standing = combatants.filter(({ out }) => !out);
  const cardOf = ({ entityId }: Combatant) => info[entityId ?? ''];
  const foes = standing.filter(({ side }) => side === 'foe');
  const party = standing.filter(({ side }) => side === 'party');
  if (foes.length + party.length === 0) return null;

  const levels = party.map((one) => cardOf(one)?.level ?? 1);
  const sum = levels.reduce((all, level) => all + level, 0);
  const level = Math.round(sum / party.length) || 1;
  // What split is still one creature.
  const creatures = wholeCreatures(foes).map(([one]) => ({
    cr: ratingNow(one!, cardOf(one!)?.cr ?? ''),
    count: 1,
  }));
  const against = levels.length > 0 ? levels : [level];
  const { totalXp, budgets, rating } = rateEncounter(creatures, against, 0, factor);
  const end = 1.5 * budgets.high;
  const at = (xp: number) => Math.min(100, (xp / end) * 100);
  return {
    foes: { cr: crForXp(totalXp), xp: totalXp, count: foes.length },
    party: { cr: crForXp(partyBudget(against, 'high')), count: party.length, level },
    rating,
    budgets,
    fill: Math.round(at(totalXp)),
    marks: DIFFICULTIES.map((difficulty) => ({ difficulty, at: at(budgets[difficulty]) })),
  };
}
