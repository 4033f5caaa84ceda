import type { ScreenKey } from './screens';

/** A place to go back to. What is said of a sheet counts when it is a card's sheet. */
export interface Place {
  screen: ScreenKey;
  sheetId: string | null;
  /** The tab that was chosen there; null for the card's first one. */
  sheetTab: string | null;
  /** How far it was scrolled. */
  sheetScroll: number;
}

/** Where Back leads when there is no place left to go back to. */
export const LAST_PLACE: Place = { screen: 'board', sheetId: null, sheetTab: null, sheetScroll: 0 };

const PLACES_KEPT = 20;

/** The stack after leaving `from`, newest last. */
export function pushPlace(stack: Place[], from: Place): Place[] {
  const { screen, sheetId, sheetTab, sheetScroll } = from;
  return [...stack, { screen, sheetId, sheetTab, sheetScroll }].slice(-PLACES_KEPT);
}
