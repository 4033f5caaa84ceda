export const BUILDING_SECRET_KINDS = ['rumour', 'secret', 'clue'] as const;
export type BuildingSecretKind = (typeof BUILDING_SECRET_KINDS)[number];
