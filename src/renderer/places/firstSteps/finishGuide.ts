import type { ScreenKey } from '@renderer/store/screens';
import { act, query, useWindow } from '@renderer/store/useWindow';

/** Leaves the first steps for another screen; the desk's tips on them go away. */
export async function finishGuide(screen: ScreenKey): Promise<void> {
  const { info, goTo } = useWindow.getState();
  if (info?.gettingStarted) await act('guide:finish');
  await goTo(screen);
}

/** The same for the Map screen, with that map on it. */
export async function finishOnMap(mapId: string): Promise<void> {
  const desk = await query('desk:view');
  if (desk?.map?.id !== mapId && (await act('map:setActive', { mapId })) === undefined) return;
  await finishGuide('map');
}
