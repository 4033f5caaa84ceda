import type { StorylineSummary } from '@shared/board/boards';
import type { MapInfo } from '@shared/places/maps';

export interface DeskStoryline extends StorylineSummary {
  boardId: string;
  storylineId: string;
  /** How many cards lie on its board. */
  cardCount: number;
}

/** A player character. */
export interface PartyMember {
  id: string;
  name: string;
  summary: string;
}

/** What the desk lays out of the open campaign. */
export interface DeskView {
  storylines: DeskStoryline[];
  /** Who joined first comes first. */
  party: PartyMember[];
  /** The map that lies on the desk. */
  map: MapInfo | null;
  maps: MapInfo[];
}
