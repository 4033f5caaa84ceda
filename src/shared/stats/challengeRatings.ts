import { crToNumber, proficiencyBonus } from '@shared/store/statBlock';

/** What a creature of each challenge rating is worth. */
const XP_BY_CR: Readonly<Record<string, number>> = {
  '0': 10,
  '1/8': 25,
  '1/4': 50,
  '1/2': 100,
  ...numbered([
    200, 450, 700, 1_100, 1_800, 2_300, 2_900, 3_900, 5_000, 5_900, 7_200, 8_400, 10_000, 11_500,
    13_000, 15_000, 18_000, 20_000, 22_000, 25_000, 33_000, 41_000, 50_000, 62_000, 75_000, 90_000,
    105_000, 120_000, 135_000, 155_000,
  ]),
};

/** 0 for what is no rating. "0.5" counts as "1/2". */
export const xpForCr = (cr: string): number =>
  XP_BY_CR[cr.trim()] ?? XP_BY_CR[CR_STEPS[crStep(cr) ?? -1] ?? ''] ?? 0;

/** All ratings, the weakest first. */
export const CR_STEPS: readonly string[] = [
  '0',
  '1/8',
  '1/4',
  '1/2',
  ...Array.from({ length: 30 }, (_, at) => String(at + 1)),
];

/** The highest rating that is worth no more. */
export const crForXp = (xp: number): string => CR_STEPS.findLast((cr) => xpForCr(cr) <= xp) ?? '0';

/** The place of a rating among the steps; null for what is no rating. "0.5" counts as "1/2". */
export function crStep(cr: string): number | null {
  const rating = crToNumber(cr);
  const step = CR_STEPS.findIndex((step) => crToNumber(step) === rating);
  return step < 0 ? null : step;
}

/** The proficiency bonus of a rating; null for what is no rating. */
export function crProficiency(cr: string): number | null {
  return crStep(cr) === null ? null : proficiencyBonus(crToNumber(cr)!);
}

/** What creatures of one challenge rating have on average. */
export interface RatingFigures {
  proficiency: number;
  ac: number;
  hp: number;
  /** The bonus of their attacks. */
  attack: number;
  /** In one round. */
  damage: number;
  saveDc: number;
}

// Proficiency, AC, hit points, attack, damage, save DC: one row for each step.
const FIGURES: readonly (readonly [number, number, number, number, number, number])[] = [
  [2, 13, 3.5, 3, 0.5, 13],
  [2, 13, 21, 3, 2.5, 13],
  [2, 13, 42.5, 3, 4.5, 13],
  [2, 13, 60, 3, 7, 13],
  [2, 13, 78, 3, 11.5, 13],
  [2, 13, 93, 3, 17.5, 13],
  [2, 13, 108, 4, 23.5, 13],
  [2, 14, 123, 5, 29.5, 14],
  [3, 15, 138, 6, 35.5, 15],
  [3, 15, 153, 6, 41.5, 15],
  [3, 15, 168, 6, 47.5, 15],
  [3, 16, 183, 7, 53.5, 16],
  [4, 16, 198, 7, 59.5, 16],
  [4, 17, 213, 7, 65.5, 16],
  [4, 17, 228, 8, 71.5, 17],
  [4, 17, 243, 8, 77.5, 17],
  [5, 18, 258, 8, 83.5, 18],
  [5, 18, 273, 8, 89.5, 18],
  [5, 18, 288, 8, 95.5, 18],
  [5, 18, 303, 9, 101.5, 18],
  [6, 19, 318, 10, 107.5, 19],
  [6, 19, 333, 10, 113.5, 19],
  [6, 19, 348, 10, 119.5, 19],
  [6, 19, 378, 10, 131.5, 19],
  [7, 19, 423, 11, 149.5, 20],
  [7, 19, 468, 11, 167.5, 20],
  [7, 19, 513, 11, 185.5, 20],
  [7, 19, 558, 12, 203.5, 21],
  [8, 19, 603, 12, 221.5, 21],
  [8, 19, 648, 12, 239.5, 21],
  [8, 19, 693, 13, 257.5, 22],
  [8, 19, 738, 13, 275.5, 22],
  [9, 19, 783, 13, 293.5, 22],
  [9, 19, 828, 14, 311.5, 23],
];

export function ratingFigures(cr: string): RatingFigures | null {
  const step = crStep(cr);
  if (step === null) return null;
  const [proficiency, ac, hp, attack, damage, saveDc] = FIGURES[step]!;
  return { proficiency, ac, hp, attack, damage, saveDc };
}

function numbered(values: number[]): Record<string, number> {
  return Object.fromEntries(values.map((xp, at) => [at + 1, xp]));
}
