import type { ScreenKey } from './screen';

/** A place to go back to. The card and the tab count when it is a card's sheet. */
export interface Place {
  screen: ScreenKey;
  sheetId: string | null;
  /** The tab that was chosen there; null for the card's first one. */
  sheetTab: string | null;
}

/** Where Back leads when there is no place left to go back to. */
export const LAST_PLACE: Place = { screen: 'board', sheetId: null, sheetTab: null };

const PLACES_KEPT = 20;

/** The stack after leaving `from`, newest last. */
export function pushPlace(stack: Place[], { screen, sheetId, sheetTab }: Place): Place[] {
  return [...stack, { screen, sheetId, sheetTab }].slice(-PLACES_KEPT);
}
