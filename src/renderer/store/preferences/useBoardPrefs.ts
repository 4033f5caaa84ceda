import { EntityType } from '@shared/store/cardTypes';
import { z } from 'zod';
import { create } from 'zustand';
import { readStored, writeStored } from './storage';

const KEY = 'cv-board-prefs';

/** What happens to a card's location when it goes into a building or place, or out of one. */
const LocationRule = z.enum(['ask', 'update', 'keep']);

/** What the board shows and how it behaves, on this computer. A value that can't be read is usual. */
const BoardPrefs = z.object({
  showHidden: z.boolean().catch(false),
  /** Pictures behind the cards, and the names of places on them. */
  pictures: z.boolean().catch(true),
  /** Cards take the colours of their storylines. */
  tint: z.boolean().catch(true),
  actMarks: z.boolean().catch(true),
  /** While the Links panel is open, cards and notes stand back. */
  greyCards: z.boolean().catch(true),
  greyNotes: z.boolean().catch(true),
  showKnown: z.boolean().catch(true),
  showSecret: z.boolean().catch(true),
  regionLines: z.boolean().catch(false),
  hiddenTypes: z.array(EntityType).catch([]),
  /** What a drag moves. */
  layer: z.enum(['cards', 'background']).catch('cards'),
  mapHintOff: z.boolean().catch(false),
  /** How regions look on the maps. */
  regionLook: z.enum(['shaded', 'borders', 'party']).catch('shaded'),
  /** A card that is dragged close to another lines up with it. */
  cardSnap: z.boolean().catch(true),
  showLinks: z.boolean().catch(true),
  askInside: LocationRule.catch('ask'),
  askOutside: LocationRule.catch('ask'),
});
export type BoardPrefs = z.infer<typeof BoardPrefs>;

export function readBoardPrefs(stored: unknown): BoardPrefs {
  const prefs = BoardPrefs.safeParse(stored).data ?? BoardPrefs.parse({});
  // A window that opened in the background layer would seem not to react to the hand.
  return { ...prefs, layer: 'cards' };
}

interface BoardPrefsStore extends BoardPrefs {
  set(patch: Partial<BoardPrefs>): void;
}

export const useBoardPrefs = create<BoardPrefsStore>()((setState) => ({
  ...readBoardPrefs(readStored(KEY, {})),
  set(patch) {
    setState(patch);
    // Another window may have chosen something else meanwhile.
    writeStored(KEY, { ...readBoardPrefs(readStored(KEY, {})), ...patch });
  },
}));
