import type { StorylineSummary } from '@shared/board/boards';
import type { PictureFrame } from '@shared/pictures/pictureFrame';
import type { MapInfo } from '@shared/places/maps';
import type { OmenState } from '@shared/stats/omen';
import type { NamedBonus } from '@shared/stats/partyHealth';
import type { StorylineStatus } from '@shared/store/story';

export interface DeskStoryline extends StorylineSummary {
  boardId: string;
  storylineId: string;
  /** The status after what triggers did to it. */
  statusNow: StorylineStatus;
  /** How many cards its board shows. */
  cardCount: number;
}

/** A player character. */
export interface PartyMember {
  id: string;
  name: string;
  /** Empty without one, as every text here. */
  nickname: string;
  summary: string;
  /** The number, where the stat block has one; empty without a stat block. */
  ac: string;
  /** null where nothing tells them. */
  currentHp: number | null;
  maxHp: number | null;
  tempHp: number;
  /** null without a stat block; the saving throws are then empty. */
  passivePerception: number | null;
  passiveInsight: number | null;
  passiveInvestigation: number | null;
  saves: NamedBonus[];
  /** What others roll against; null for characters without spell slots. */
  spellDc: number | null;
  languages: string;
  senses: string;
  size: string;
  /** "resists fire; immune poison" */
  resistances: string;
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
  /** The Cosmic Omen; null for everyone who has none. */
  omen: OmenState | null;
  /** What moves the character, from the objective to the flaws; only what is written. */
  story: { title: string; text: string }[];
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
