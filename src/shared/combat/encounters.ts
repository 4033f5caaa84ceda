import type { SecretView } from '@shared/board/secrets';
import type { CardRef } from '@shared/cards/cards';
import type { FolderValue } from '@shared/folders/itemFolders';
import type { Follow } from '@shared/places/follow';
import type { Sketch } from '@shared/places/sketch';
import type { StatFigures } from '@shared/store/statBlock';
import type { BudgetAdaptation, Difficulty, EncounterFeedback, EncounterRating } from './budgets';
import type { EncounterStory } from './encounterStory';

/** A card's picture, and how it is framed. */
export interface Portrait {
  attributes: { picture?: unknown; picture_frame?: unknown };
}

/** So many of one creature in an encounter. */
export interface EncounterCreatureView {
  /** Null for an encounter from before creatures had lines of their own. */
  rowId: string | null;
  entityId: string;
  name: string;
  type: CardRef['type'];
  /** Empty without a stat block. */
  cr: string;
  /** It fights on the party's side, as a character's companion: nobody is paid for it. */
  isAlly: boolean;
  /** It is met in its lair, where it is worth more; null for one that has none. */
  inLair: boolean | null;
  xpEach: number;
  count: number;
  notes: string;
  /** Its stat block in short; empty without one. */
  statLine: string;
  /** The same as facts; null without one. */
  figures: StatFigures | null;
  /** Its card is kept off the board. */
  stashed: boolean;
  /** Its stat block came from an AI service. */
  aiMade: boolean;
  portrait: Portrait;
}

/** A character of the party; `in`: they take part. */
export interface EncounterPc {
  id: string;
  name: string;
  level: number;
  hp: number;
  /** 0 where the stat block tells none. */
  maxHp: number;
  in: boolean;
  portrait: Portrait;
}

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
  target: Difficulty;
  /** How the creatures fight. */
  tactics: string;
  notes: string;
  /** The text to read aloud. */
  scene: string;
  battleMapId: string | null;
  sketch: Sketch | null;
  follow: Follow | null;
  story: EncounterStory;
  creatures: EncounterCreatureView[];
  pcs: EncounterPc[];
  difficulty: EncounterRating;
  /** The round that its running fight is in. */
  round: number | null;
  /** The fights it was played in, the oldest first; `session` is 0 where the log is gone. */
  runs: { atMin: number; session: number; feedback: EncounterFeedback | null }[];
}

export interface EncountersView {
  /** By name. */
  encounters: EncounterView[];
  folders: FolderValue;
  /** `fromSheets`: the level is the average of the character sheets. */
  party: { level: number; size: number; fromSheets: boolean };
  sessionRunning: boolean;
  adaptation: BudgetAdaptation;
  houseRules: string;
  /** Who can be put into an encounter, by name. */
  fighters: readonly (CardRef & { cr: string })[];
  places: readonly CardRef[];
  buildings: readonly CardRef[];
  battleMaps: { id: string; name: string; picture: string }[];
  secrets: Pick<SecretView, 'id' | 'kind' | 'label'>[];
  isPartyOnMap: boolean;
  /** Where the party is now; null also between places. */
  partyPlace: { id: string; name: string } | null;
}
