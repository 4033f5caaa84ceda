import { readStored, writeStored } from '@renderer/shell/look/storage';
import type { EntityType } from '@shared/store/cardTypes';
import { create } from 'zustand';

const KEY = 'cv-board-prefs';

/** What happens to a card's location when it goes into a building or place, or out of one. */
export type LocationRule = 'ask' | 'update' | 'keep';

/** What the board shows and how it behaves, on this computer. */
export interface BoardPrefs {
  showHidden: boolean;
  /** Pictures behind the cards, and the names of places on them. */
  pictures: boolean;
  /** Cards take the colours of their storylines. */
  tint: boolean;
  actMarks: boolean;
  /** While the Links panel is open, cards and notes stand back. */
  greyCards: boolean;
  greyNotes: boolean;
  showKnown: boolean;
  showSecret: boolean;
  regionLines: boolean;
  hiddenTypes: EntityType[];
  /** What a drag moves. */
  layer: 'cards' | 'background';
  mapHintOff: boolean;
  /** How regions look on the maps. */
  regionLook: 'shaded' | 'borders' | 'party';
  /** A card that is dragged close to another lines up with it. */
  cardSnap: boolean;
  showLinks: boolean;
  askInside: LocationRule;
  askOutside: LocationRule;
}

export const BOARD_PREFS_DEFAULTS: BoardPrefs = {
  showHidden: false,
  pictures: true,
  tint: true,
  actMarks: true,
  greyCards: true,
  greyNotes: true,
  showKnown: true,
  showSecret: true,
  regionLines: false,
  hiddenTypes: [],
  layer: 'cards',
  mapHintOff: false,
  regionLook: 'shaded',
  cardSnap: true,
  showLinks: true,
  askInside: 'ask',
  askOutside: 'ask',
};

interface BoardPrefsStore extends BoardPrefs {
  set(patch: Partial<BoardPrefs>): void;
}

export const useBoardPrefs = create<BoardPrefsStore>()((setState, get) => ({
  ...BOARD_PREFS_DEFAULTS,
  ...readStored<Partial<BoardPrefs>>(KEY, {}),
  // A window that opened in the background layer would seem not to react to the hand.
  layer: 'cards',
  set(patch) {
    setState(patch);
    const { set: _, ...prefs } = get();
    writeStored(KEY, prefs);
  },
}));
