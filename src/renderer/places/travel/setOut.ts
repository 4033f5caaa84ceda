import { act, query, useWindow } from '@renderer/store/useWindow';

let placeAsked: string | null = null;

/** Shows the party's map with the travel window, ready to set out for a place. */
export async function setOutFor(placeId: string, mapId: string): Promise<void> {
  const { showOnMap } = useWindow.getState();
  const desk = await query('desk:view');
  if (!desk) return;
  if (desk.map?.id !== mapId && (await act('map:setActive', { mapId })) === undefined) return;
  placeAsked = placeId;
  await showOnMap(placeId);
}

/** Whether the map shows a place because they want to set out for it; said once. */
export function takeSetOut(placeId: string): boolean {
  const isAsked = placeAsked === placeId;
  placeAsked = null;
  return isAsked;
}
