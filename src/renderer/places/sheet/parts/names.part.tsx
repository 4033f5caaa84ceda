import { useBoard } from '@renderer/store/useBoard';
import { centroid } from '@shared/places/polygon';
import { useEffect } from 'react';
import { PlaceNames } from '../../view/PlaceNames';
import { useCamera } from '../../view/useCamera';
import { mapPart, useMapSheet } from '../mapPart';

export const part = mapPart({
  order: 30,
  Labels: Names,
  InFrame: Focus,
  help: 'Click the name of a place to open its sheet.',
});

function Names() {
  const { view, pickedId } = useMapSheet();
  return <PlaceNames regions={view.regions} pickedId={pickedId} />;
}

/** Brings the place that another screen asked for to the middle. */
function Focus() {
  const camera = useCamera();
  const { view, pick } = useMapSheet();
  const focusId = useBoard((s) => s.mapFocusId);
  useEffect(() => {
    if (!focusId) return;
    const region = view.regions.find(({ locationId }) => locationId === focusId);
    if (region) {
      pick(region.id);
      camera.centre(centroid(region.polygon));
    }
    useBoard.setState({ mapFocusId: null });
  }, [focusId, view, pick, camera]);
  return null;
}
