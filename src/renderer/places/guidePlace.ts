import { screenPlace } from '@renderer/store/screenPlace';

export const FIRST_MAP_NAME = 'The Known World';

export const guidePlace = screenPlace('guide', {
  step: 'map' as 'map' | 'regions' | 'notes',
  /** It is a further map of the campaign: nobody has to be led through the first steps again. */
  isFurther: false as boolean,
  /** Worlds are being drawn in the first step. */
  isMaking: false as boolean,
  /** What the drawn world will be called. */
  mapName: FIRST_MAP_NAME,
  /** The map that was chosen or made here; null for the desk's. */
  mapId: null as string | null,
  /** It came with its regions. */
  isMade: false as boolean,
});

/** The ways to a new map: the first one begins the first steps of a campaign. */
export const newMap = (isMaking = false): Promise<void> =>
  guidePlace.goTo({ step: 'map', isFurther: true, isMaking });
