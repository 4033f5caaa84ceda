import type { RelationshipView } from '@shared/board/links';
import type { SecretView } from '@shared/board/secrets';
import type { LocationGuide, PlaceOnMap } from '@shared/places/locationGuide';
import type { KnowledgeField } from '@shared/store/cardTypes';
import type { AbilityView } from './abilities';
import type { CardRef, EntityView } from './cards';

/** One of a card's links, seen from that card. */
export interface SheetConnection {
  relationship: RelationshipView;
  other: CardRef;
  /** The card is the link's source. */
  outgoing: boolean;
  partyKnows: boolean;
}

/** Somebody who lives, works or stays at a place. */
export interface PersonThere {
  id: string;
  name: string;
  /** null: they stand in a building's sheet only. */
  cardId: string | null;
  role: string;
  /** The building there that they belong to; a building's own people have its id. */
  houseId: string | null;
  /** Its sheet tells of them by itself. */
  isWritten: boolean;
}

/** Everything that a card's sheet shows. */
export interface SheetView {
  entity: EntityView;
  abilities: AbilityView[];
  /** By the other card's name. */
  connections: SheetConnection[];
  partyKnows: Record<KnowledgeField, boolean>;
  secrets: readonly SecretView[];
  /** The items it carries, by name. */
  carried: CardRef[];
  /** Only for a place: who is there, and which other cards. */
  here?: { people: PersonThere[]; things: CardRef[] };
  /** Only for a location. */
  guide?: LocationGuide & {
    party: { here: boolean; sinceMin: number | null };
    /** Where it lies; null while no map shows it. */
    onMap: PlaceOnMap | null;
  };
  /** Only for a building: the price scale, in percent, of the place it stands in. */
  placePriceScale?: number;
  /** Only for a building: the cards its people and secrets had that were deleted for good. */
  goneCards?: string[];
  /** Only for a building: the cards of its people that are in History. */
  peopleInHistory?: string[];
}
