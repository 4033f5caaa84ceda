import { boardScreen } from './board/board.screen';
import { sheetScreen } from './board/sheet.screen';
import { timelineScreen } from './board/timeline.screen';
import { calendarScreen } from './calendar/calendar.screen';
import { combatScreen } from './combat/combat.screen';
import { encountersScreen } from './combat/encounters.screen';
import { generatorsScreen } from './combat/generators.screen';
import { deskScreen } from './desk/desk.screen';
import { importScreen } from './notes/import.screen';
import { guideScreen } from './places/guide.screen';
import { mapScreen } from './places/map.screen';
import { libraryScreen } from './rulebooks/library.screen';
import { liveScreen } from './sessions/live.screen';
import { playersScreen } from './sessions/players.screen';
import { prepScreen } from './sessions/prep.screen';
import { reviewScreen } from './sessions/review.screen';
import type { Screen, ScreenKey } from './shell/screen';

/** Every screen by its key. The rail shows those that have a button, in this order. */
export const screens: Record<ScreenKey, Screen> = {
  desk: deskScreen,
  prep: prepScreen,
  encounters: encountersScreen,
  board: boardScreen,
  timeline: timelineScreen,
  calendar: calendarScreen,
  map: mapScreen,
  library: libraryScreen,
  import: importScreen,
  generators: generatorsScreen,
  sheet: sheetScreen,
  live: liveScreen,
  review: reviewScreen,
  players: playersScreen,
  combat: combatScreen,
  guide: guideScreen,
};

/** Whether the screen is there to be shown. Menus and buttons leave out the way to one that isn't. */
export const isBuilt = (key: ScreenKey): boolean => screens[key].load !== undefined;
