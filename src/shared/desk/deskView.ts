import type { StorylineSummary } from '@shared/board/boards';
import type { PictureFrame } from '@shared/cards/pictureFrame';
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
  /** The number, where the stat block has one; empty without a stat block. */
  ac: string;
  /** null where nothing tells them. */
  currentHp: number | null;
  maxHp: number | null;
  tempHp: number;
  /** null without a stat block. */
  passivePerception: number | null;
  /** Any words, separated by commas. */
  conditions: string;
  xp: number;
  /** 0 where nothing tells it. */
  level: number;
  /** Heroic Inspiration */
  inspiration: boolean;
  exhaustion: number;
  /** What is left of them, in words; empty where there are none. */
  slots: string;
  hitDice: string;
  /** Its path among the campaign's files. */
  picture: string | null;
  pictureFrame: PictureFrame | null;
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
