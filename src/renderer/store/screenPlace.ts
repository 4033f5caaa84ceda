import type { WindowWhereabouts } from '@shared/shell/placeRequests';
import type { ScreenKey } from './screens';
import { tellPopped, useWindow } from './useWindow';
import type { Whereabouts } from './whereabouts';

/** Where one is on a screen. */
interface ScreenPlace<Place> {
  /** For components: what they select of it. */
  use<Part>(select: (place: Place) => Part): Part;
  set(patch: Partial<Place>): void;
  /** Shows the screen there. */
  goTo(patch?: Partial<Place>): Promise<void>;
}

/**
 * What a screen remembers of where one is in it. It is there again when one comes back, also after the
 * page was reloaded, and starts anew with the next campaign. What can be stored as JSON can be in it.
 *
 *   export const calendarPlace = screenPlace('calendar', { day: null as number | null });
 *
 *   const day = calendarPlace.use((place) => place.day);
 *   onClick={() => void calendarPlace.goTo({ day: 3 })}
 */
export function screenPlace<Place extends WindowWhereabouts>(
  screen: ScreenKey,
  start: Place,
): ScreenPlace<Place> {
  // The rail leads to a screen without knowing all of its place.
  const placeIn = ({ places }: Whereabouts): Place => ({
    ...start,
    ...(places[screen] as Partial<Place> | undefined),
  });
  const set = (patch: Partial<Place>) =>
    useWindow.setState((state) => ({
      places: { ...state.places, [screen]: { ...placeIn(state), ...patch } },
    }));
  return {
    use: (select) => useWindow((state) => select(placeIn(state))),
    set,
    goTo(patch) {
      if (patch) {
        set(patch);
        tellPopped(screen, { places: { [screen]: placeIn(useWindow.getState()) } });
      }
      return useWindow.getState().goTo(screen);
    },
  };
}
