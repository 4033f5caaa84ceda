import type { MapInfo } from '@shared/places/maps';
import type { StorylineStatus } from '@shared/store/story';

export interface DeskStoryline {
  boardId: string;
  storylineId: string;
  title: string;
  status: StorylineStatus;
  isMajor: boolean;
  emblem: string | null;
  colour: string | null;
  banner: string | null;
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
