import type { BuildingSecretKind } from './building';

export type GuideCategory = 'shop' | 'tavern' | 'building' | 'sight' | 'person';

/** A place or a person of a location, in a few lines for the table. */
export interface GuideEntry {
  /** The card's id; for somebody of a building without a card "<building id>:<patron id>". */
  id: string;
  /** The card to open: its own, or the building of somebody without one. */
  cardId: string;
  cat: GuideCategory;
  name: string;
  /** A short line on its kind: "Tavern & inn", "Keeper · no card yet". */
  tag: string;
  line: string;
  /** The keeper of a building, the occupation of a person. */
  who: string;
  /** The party knows the card's name. */
  known: boolean;
  facts: [label: string, value: string][];
  listTitle: string;
  list: string[];
  secret: string;
  /** Of a person: the building they are in, else the location. */
  where?: string;
}

export interface GuideRumour {
  /** What the players must roll to learn it. */
  score: number;
  kind: BuildingSecretKind;
  text: string;
  where: string;
}

/** What a game master needs to know when the party walks into a place. */
export interface LocationGuide {
  places: GuideEntry[];
  people: GuideEntry[];
  rumours: GuideRumour[];
}
