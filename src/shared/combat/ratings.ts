/** How hard an encounter is for its party. The numbers put the easiest first. */
export const RATING_ORDER = { trivial: 0, low: 1, moderate: 2, high: 3, over_high: 4 } as const;
export type EncounterRating = keyof typeof RATING_ORDER;
