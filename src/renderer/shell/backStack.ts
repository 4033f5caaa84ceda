import type { ScreenKey } from './screen';

/** A place to go back to. The card counts when it is a card's sheet. */
export interface Place {
  screen: ScreenKey;
  sheetId: string | null;
}

/** Where Back leads when there is no place left to go back to. */
export const LAST_PLACE: Place = { screen: 'board', sheetId: null };

const PLACES_KEPT = 20;

/** The stack after leaving `from`, newest last. */
export function pushPlace(stack: Place[], { screen, sheetId }: Place): Place[] {
  return [...stack, { screen, sheetId }].slice(-PLACES_KEPT);
}
