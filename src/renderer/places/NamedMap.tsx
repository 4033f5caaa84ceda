import { assetUrl } from '@renderer/store/assetUrl';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import { isSpot, placeLabels, stackBoxes } from '@shared/places/mapLabels';
import type { MapInfo } from '@shared/places/maps';
import type { RegionView } from '@shared/places/places';
import { LARGEST_SHOWN_PX } from '@shared/store/assets';
import { useLayoutEffect, useMemo, useRef, useState } from 'react';

interface Size {
  width: number;
  height: number;
}

/** A map that fills its place, with the names of what lies on it. A name opens the sheet. */
export function NamedMap({ map }: { map: MapInfo }) {
  const regions = useAnswer('mapscreen:view', { mapId: map.id })?.regions;
  const view = useRef<HTMLDivElement>(null);
  const [size, setSize] = useState<Size | null>(null);
  useLayoutEffect(() => {
    const observer = new ResizeObserver(([entry]) => setSize(entry!.contentRect));
    observer.observe(view.current!);
    return () => observer.disconnect();
  }, []);
  const names = useMemo(
    () => (regions && size ? namesOn(map, regions, size) : []),
    [map, regions, size],
  );
  return (
    <div ref={view} className="map-view">
      <img src={assetUrl(map.url, LARGEST_SHOWN_PX)} alt={`Map of ${map.name}`} />
      {names.map(({ region, x, y, nameTop }) => (
        <div key={region.id}>
          {isSpot(region) && (
            <i className="map-spot" data-kind={region.kind} style={{ left: x, top: y }} />
          )}
          <button
            type="button"
            className={isSpot(region) ? 'map-tag small' : 'map-tag'}
            style={{ left: x, top: nameTop }}
            title="Open the sheet"
            onClick={() => void useBoard.getState().openSheet(region.locationId)}
          >
            {region.name}
          </button>
        </div>
      ))}
    </div>
  );
}

/** The letters and the height of a name, in pixels. */
const AREA = { letter: 7, h: 22 };
const SPOT = { letter: 6.4, h: 20 };
const SIDES_W = 16;
const BELOW_SPOT = 8;

function namesOn(map: MapInfo, regions: readonly RegionView[], size: Size) {
  const { width, height } = map;
  if (!width || !height) return [];
  // The picture covers its place from the middle; what is too wide or too high is cut off.
  const scale = Math.max(size.width / width, size.height / height);
  const left = (size.width - width * scale) / 2;
  const top = (size.height - height * scale) / 2;
  const items = regions.map((region) => ({ ...region, spot: isSpot(region) }));
  const points = placeLabels(items, 1 / scale, AREA.h * 0.75, SPOT.h * 0.6);
  const places = regions
    .map((region, at) => {
      const [x, y] = points[at]!;
      return { region, x: left + x * scale, y: top + y * scale };
    })
    .filter(({ x, y }) => x > 0 && y > 0 && x < size.width && y < size.height)
    // Marks stay where they are, so their names come first.
    .sort((a, b) => Number(isSpot(b.region)) - Number(isSpot(a.region)));
  const tops = stackBoxes(
    places.map(({ region, x, y }) => {
      const { letter, h } = isSpot(region) ? SPOT : AREA;
      const w = region.name.length * letter + SIDES_W;
      return { x: x - w / 2, y: isSpot(region) ? y + BELOW_SPOT : y - h / 2, w, h };
    }),
    2,
  );
  return places.map((place, at) => ({ ...place, nameTop: tops[at]! }));
}
