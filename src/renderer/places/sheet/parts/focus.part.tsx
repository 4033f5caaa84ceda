import { act, query, say, useWindow } from '@renderer/store/useWindow';
import { centroid } from '@shared/places/polygon';
import { useEffect } from 'react';
import { takeSetOut } from '../../travel/setOut';
import { proposeMove } from '../../travel/travels';
import { useCamera } from '../../view/useCamera';
import { mapPart, useMapSheet } from '../mapPart';

export const part = mapPart({ order: 30, InFrame: Focus });

/** Brings the place that another screen asked for to the middle. */
function Focus() {
  const camera = useCamera();
  const { view, pick } = useMapSheet();
  const focusId = useWindow((s) => s.mapFocusId);
  useEffect(() => {
    if (!focusId) return;
    const region = view.regions.find(({ locationId }) => locationId === focusId);
    useWindow.setState({ mapFocusId: null });
    const isSettingOut = takeSetOut(focusId);
    if (!region) return void offerItsMap(focusId, view.map.id);
    pick(region.id);
    const middle = centroid(region.polygon);
    camera.centre(middle);
    if (isSettingOut) void proposeMove(view, middle);
  }, [focusId, view, pick, camera]);
  return null;
}

/** Says where the place is when it isn't on this map, and leads there. */
async function offerItsMap(placeId: string, shownId: string): Promise<void> {
  const { showOnMap } = useWindow.getState();
  const desk = await query('desk:view');
  for (const { id, name } of desk?.maps ?? []) {
    if (id === shownId) continue;
    const view = await query('mapscreen:view', { mapId: id });
    if (!view?.regions.some(({ locationId }) => locationId === placeId)) continue;
    const run = async () => {
      if ((await act('map:setActive', { mapId: id })) !== undefined) await showOnMap(placeId);
    };
    return say(`That place is on the map ${name}`, false, {
      label: 'Show it',
      run: () => void run(),
    });
  }
  say('That place is not marked on a map yet');
}
