import { crToNumber, proficiencyBonus } from '@shared/store/statBlock';

/** What a creature of each challenge rating is worth. */
export const XP_BY_CR: Readonly<Record<string, number>> = {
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

/** 0 for what is no rating. */
export const xpForCr = (cr: string): number => XP_BY_CR[cr.trim()] ?? 0;

/** The proficiency bonus of a rating; null for what is no rating. "0.5" counts as "1/2". */
export function crProficiency(cr: string): number | null {
  const rating = crToNumber(cr);
  const isRating = Object.keys(XP_BY_CR).some((step) => crToNumber(step) === rating);
  return rating !== null && isRating ? proficiencyBonus(rating) : null;
}

function numbered(values: number[]): Record<string, number> {
  return Object.fromEntries(values.map((xp, at) => [at + 1, xp]));
}
