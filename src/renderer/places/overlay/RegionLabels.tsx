import { labelName } from '@shared/places/mapLabels';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { RegionView } from '@shared/places/places';
import { useMemo } from 'react';
import { onMap, useScaleAtRest } from '../view/useCamera';
import { labelLayout, type TokenPlace } from './labelLayout';

interface RegionLabelsProps {
  view: Pick<MapScreenView, 'regions'> & { party: TokenPlace | null };
  pickedId?: string | null;
  /** A region whose name would be in the way. */
  hiddenId?: string | null;
  occupants?: boolean;
  buildings?: boolean;
  hasToken?: boolean;
  /** What a click on a name does, in words. */
  action: string;
  onPick: (region: RegionView) => void;
}

/** The names of the places on a map, and who is there. */
export function RegionLabels({
  view: { regions, party },
  pickedId = null,
  hiddenId,
  occupants = true,
  buildings = false,
  hasToken = true,
  action,
  onPick,
}: RegionLabelsProps) {
  const scale = useScaleAtRest();
  const labels = useMemo(
    () => labelLayout(regions, scale, { occupants, buildings, pickedId, party, hasToken }),
    [regions, scale, occupants, buildings, pickedId, party, hasToken],
  );
  return labels.map(({ region, point, down, isShown, ...said }) => {
    if (region.id === hiddenId) return null;
    return (
      <button
        key={region.id}
        type="button"
        className="map-label"
        data-spot={said.isSpot || undefined}
        data-picked={region.id === pickedId || undefined}
        data-gone={!isShown || undefined}
        style={onMap(point, down)}
        aria-label={region.name}
        title={action}
        onClick={() => onPick(region)}
      >
        {said.buildings && (
          <span
            className="map-pill is-buildings"
            style={{ bottom: `calc(100% + ${said.lift}px)` }}
            title={`Buildings: ${region.buildings.join(', ')}`}
          >
            {said.buildings}
          </span>
        )}
        <span className="map-tag">{labelName(region.name)}</span>
        {said.occupants && (
          <span className="map-pill" title={`Here now: ${region.occupants.join(', ')}`}>
            {said.occupants}
          </span>
        )}
      </button>
    );
  });
}
