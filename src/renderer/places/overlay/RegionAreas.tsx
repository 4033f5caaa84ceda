import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { RegionView } from '@shared/places/places';
import { type CSSProperties, memo, useId, useMemo } from 'react';
import { regionShading } from './shading';

interface RegionAreasProps {
  view: Pick<MapScreenView, 'map' | 'regions' | 'party'>;
  pickedId?: string | null;
  /** A region that is drawn otherwise, as while its shape is changed. */
  hiddenId?: string | null;
}

/** The regions of a map as areas, for the layer over its picture. */
export const RegionAreas = memo(function RegionAreas({
  view: { map, regions, party },
  pickedId,
  hiddenId,
}: RegionAreasProps) {
  const look = useBoardPrefs((s) => s.regionLook);
  const clip = useId();
  const { width, height } = map;
  const areas = useMemo(
    () => (regions.length > 0 ? regionShading(regions, sizeOf(regions, width, height)) : []),
    [regions, width, height],
  );
  const shown = regions.flatMap(({ id, locationId, colour }, at) => {
    const { path, colour: shade } = areas[at]!;
    const isParty = locationId === party?.locationId;
    return path && id !== hiddenId ? [{ id, path, isParty, colour: colour ?? shade }] : [];
  });
  const picked = shown.find(({ id }) => id === pickedId);
  return (
    <g className="map-areas" data-look={look}>
      {shown.map(({ id, path, isParty, colour }) => (
        <g key={id} clipPath={look === 'borders' ? undefined : `url(#${clip}${id})`}>
          {look !== 'borders' && (
            <clipPath id={clip + id}>
              <path d={path} />
            </clipPath>
          )}
          <path
            className={isParty ? 'map-area is-party' : 'map-area'}
            style={isParty ? undefined : ({ '--area': colour } as CSSProperties)}
            d={path}
          />
        </g>
      ))}
      {picked && <path className="map-area-picked" d={picked.path} />}
    </g>
  );
});

/** A picture of unknown size is as large as what is drawn on it. */
function sizeOf(
  regions: readonly RegionView[],
  width: number | null,
  height: number | null,
): [number, number] {
  if (width && height) return [width, height];
  let [right, bottom] = [1, 1];
  for (const [x, y] of regions.flatMap(({ polygon }) => polygon)) {
    right = Math.max(right, x);
    bottom = Math.max(bottom, y);
  }
  return [right, bottom];
}
