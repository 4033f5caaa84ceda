import { useBoard } from '@renderer/store/useBoard';
import { isSpot, placeLabels, stackBoxes } from '@shared/places/mapLabels';
import type { RegionView } from '@shared/places/places';
import { useEffect, useMemo, useState } from 'react';
import { onMap, useCamera } from './useCamera';

/** The letters and the height of a name, in pixels. */
const AREA = { letter: 7, h: 22 };
const SPOT = { letter: 6.4, h: 20 };
const SIDES_W = 16;
const BELOW_SPOT = 8;

interface PlaceNamesProps {
  regions: readonly RegionView[];
  /** A region that stands out. */
  pickedId?: string | null;
}

/** The names of the places on a map. One opens the place's sheet. */
export function PlaceNames({ regions, pickedId }: PlaceNamesProps) {
  const scale = useScaleAtRest();
  const names = useMemo(() => namesAt(regions, scale), [regions, scale]);
  return names.map(({ region, point, down }) => (
    <div key={region.id}>
      {isSpot(region) && <i className="map-spot" data-kind={region.kind} style={onMap(point)} />}
      <button
        type="button"
        className={isSpot(region) ? 'map-tag small' : 'map-tag'}
        data-picked={region.id === pickedId || undefined}
        style={onMap(point, down)}
        title="Open the sheet"
        onClick={() => void useBoard.getState().openSheet(region.locationId)}
      >
        {region.name}
      </button>
    </div>
  ));
}

/** The scale once a zoom has ended: until then the names keep their places beside each other. */
function useScaleAtRest(): number {
  const { state } = useCamera();
  const [scale, setScale] = useState(() => state.getState().scale);
  useEffect(() => {
    let waiting = 0;
    const wait = () => {
      clearTimeout(waiting);
      waiting = window.setTimeout(() => setScale(state.getState().scale), 100);
    };
    setScale(state.getState().scale);
    const end = state.subscribe((now, before) => {
      if (now.scale !== before.scale) wait();
    });
    return () => {
      end();
      clearTimeout(waiting);
    };
  }, [state]);
  return scale;
}

/** Where the names stand at a scale, none over another where that can be. */
function namesAt(regions: readonly RegionView[], scale: number) {
  const items = regions.map((region) => ({ ...region, spot: isSpot(region) }));
  const points = placeLabels(items, 1 / scale, AREA.h * 0.75, SPOT.h * 0.6);
  const places = regions
    .map((region, at) => ({ region, point: points[at]! }))
    // Marks stay where they are, so their names come first.
    .sort((a, b) => Number(isSpot(b.region)) - Number(isSpot(a.region)));
  const tops = stackBoxes(
    places.map(({ region, point: [x, y] }) => {
      const { letter, h } = isSpot(region) ? SPOT : AREA;
      const w = region.name.length * letter + SIDES_W;
      const top = isSpot(region) ? y * scale + BELOW_SPOT : y * scale - h / 2;
      return { x: x * scale - w / 2, y: top, w, h };
    }),
    2,
  );
  return places.map((place, at) => ({ ...place, down: tops[at]! - place.point[1] * scale }));
}
