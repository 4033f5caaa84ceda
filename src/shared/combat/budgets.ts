import { counted } from '@shared/basics/counted';
import { xpForCr } from '@shared/stats/challengeRatings';

/** How hard the game master wants a fight to be, the easiest first. */
export const DIFFICULTIES = ['low', 'moderate', 'high'] as const;
export type Difficulty = (typeof DIFFICULTIES)[number];

/** How hard an encounter is for its party. The numbers put the easiest first. */
export const RATING_ORDER = { trivial: 0, low: 1, moderate: 2, high: 3, over_high: 4 } as const;
export type Rating = keyof typeof RATING_ORDER;

export const RATING_LABELS: Record<Rating, string> = {
  trivial: 'Below Low',
  low: 'Low',
  moderate: 'Moderate',
  high: 'High',
  over_high: 'Above High (could be deadly)',
};

export interface EncounterRating {
  totalXp: number;
  /** What the party can take, adapted to how its last fights went. */
  budgets: Record<Difficulty, number>;
  rating: Rating;
  /** How much the budgets were adapted; 1 for not at all. */
  factor: number;
}

/** How the party found a fight, as the game master said afterwards. */
export const ENCOUNTER_FEEDBACK = ['too_easy', 'about_right', 'hard', 'nearly_deadly'] as const;
export type EncounterFeedback = (typeof ENCOUNTER_FEEDBACK)[number];

/** What one such answer adds to the budgets. */
const FEEDBACK_SHIFT: Record<EncounterFeedback, number> = {
  too_easy: 0.2,
  about_right: 0,
  hard: -0.1,
  nearly_deadly: -0.25,
};

export interface BudgetAdaptation {
  factor: number;
  /** How many rated fights it comes from. */
  fights: number;
  /** The same for the game master. */
  explain: string;
}

/** The XP that one character can take by level: low, moderate, high. */
const XP_BUDGET: Readonly<Record<number, readonly [number, number, number]>> = {
  1: [50, 75, 100],
  2: [100, 150, 200],
  3: [150, 225, 400],
  4: [250, 375, 500],
  5: [500, 750, 1100],
  6: [600, 1000, 1400],
  7: [750, 1300, 1700],
  8: [1000, 1700, 2100],
  9: [1300, 2000, 2600],
  10: [1600, 2300, 3100],
  11: [1900, 2900, 4100],
  12: [2200, 3700, 4700],
  13: [2600, 4200, 5400],
  14: [2900, 4900, 6200],
  15: [3300, 5400, 7800],
  16: [3800, 6100, 9800],
  17: [4500, 7200, 11_700],
  18: [5000, 8700, 14_200],
  19: [5500, 10_700, 17_200],
  20: [6400, 13_200, 22_000],
};

/** What so many characters of one level can take. */
export function encounterBudget(
  partyLevel: number,
  partySize: number,
  difficulty: Difficulty,
): number {
  const level = heldWithin(Math.round(partyLevel), 1, 20);
  const each = XP_BUDGET[level]![DIFFICULTIES.indexOf(difficulty)]!;
  return each * Math.max(1, Math.round(partySize));
}

/** What characters of these levels can take together. */
export const partyBudget = (levels: readonly number[], difficulty: Difficulty): number =>
  levels.reduce((sum, level) => sum + encounterBudget(level, 1, difficulty), 0);

/** `partyLevel` is one level for all of `partySize`, or a list with each character's own. */
export function rateEncounter(
  creatures: readonly { cr: string; count: number }[],
  partyLevel: number | readonly number[],
  partySize: number,
  factor = 1,
): EncounterRating {
  const totalXp = creatures.reduce((sum, one) => sum + xpForCr(one.cr) * Math.max(0, one.count), 0);
  const budgetFor = (difficulty: Difficulty) => {
    const raw =
      typeof partyLevel === 'number'
        ? encounterBudget(partyLevel, partySize, difficulty)
        : partyBudget(partyLevel, difficulty);
    return Math.round(raw * factor);
  };
  const budgets = {
    low: budgetFor('low'),
    moderate: budgetFor('moderate'),
    high: budgetFor('high'),
  };
  return { totalXp, budgets, rating: ratingOf(totalXp, budgets), factor };
}

function ratingOf(xp: number, budgets: EncounterRating['budgets']): Rating {
  if (xp === 0 || xp < budgets.low / 2) return 'trivial';
  return DIFFICULTIES.find((difficulty) => xp <= budgets[difficulty]) ?? 'over_high';
}

/** The budgets follow how this many last fights went. */
const FIGHTS_THAT_COUNT = 10;

/** How far the budgets move, from what was said of the fights, the oldest first. */
export function adaptation(feedback: readonly EncounterFeedback[]): BudgetAdaptation {
  const last = feedback.slice(-FIGHTS_THAT_COUNT);
  if (last.length === 0) {
    const explain = 'No rated fights yet: the 2024 budgets as written.';
    return { factor: 1, fights: 0, explain };
  }
  const mean = last.reduce((sum, said) => sum + FEEDBACK_SHIFT[said], 0) / last.length;
  const factor = Math.round(heldWithin(1 + mean, 0.7, 1.4) * 100) / 100;
  const counts = ENCOUNTER_FEEDBACK.map((said) => ({
    words: said.replace('_', ' '),
    times: last.filter((one) => one === said).length,
  })).filter(({ times }) => times > 0);
  const told = counts.map(({ words, times }) => `${times} ${words}`).join(', ');
  const fights = counted(last.length, 'rated fight');
  return {
    factor,
    fights: last.length,
    explain: `From the last ${fights} (${told}): ${wayOf(factor)}.`,
  };
}

function wayOf(factor: number): string {
  const percent = Math.round((factor - 1) * 100);
  if (percent === 0) return 'the budgets stay as written';
  return percent > 0 ? `budgets raised ${percent}%` : `budgets lowered ${-percent}%`;
}

const heldWithin = (value: number, least: number, most: number) =>
  Math.min(most, Math.max(least, value));
