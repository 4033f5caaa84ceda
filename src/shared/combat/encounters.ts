/** How hard the DM wants a fight to be. */
export const ENCOUNTER_TARGETS = ['low', 'moderate', 'high'] as const;
export type EncounterTarget = (typeof ENCOUNTER_TARGETS)[number];

/** A planned encounter. */
export interface EncounterView {
  id: string;
  name: string;
  /** ISO time */
  createdAt: string;
  /** It stands on a board. */
  onBoard: boolean;
  /** Where it takes place. */
  locationId: string | null;
  locationName: string | null;
  target: EncounterTarget;
  /** How the creatures fight. */
  tactics: string;
  notes: string;
  /** The text to read aloud. */
  scene: string;
  creatures: { entityId: string }[];
  /** The party; `in`: the character takes part. */
  pcs: { id: string; in: boolean }[];
}

export interface EncountersView {
  /** By name. */
  encounters: EncounterView[];
}
