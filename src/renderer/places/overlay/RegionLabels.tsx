import { labelName } from '@shared/places/mapLabels';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { RegionView } from '@shared/places/places';
import type { Point } from '@shared/places/polygon';
import { useMemo } from 'react';
import { onMap, useScaleAtRest } from '../view/useCamera';
import { labelLayout, type TokenPlace } from './labelLayout';

interface RegionLabelsProps {
  view: Pick<MapScreenView, 'map' | 'regions' | 'groups' | 'pcs'> & { party: TokenPlace | null };
  pickedId?: string | null;
  /** A region whose name would be in the way. */
  hiddenId?: string | null;
  occupants?: boolean;
  buildings?: boolean;
  hasTokens?: boolean;
  /** Where a new day begins on the party's way. */
  midnights?: readonly Point[];
  /** What a click on a name does, in words. */
  action: string;
  onPick: (region: RegionView) => void;
}

/** The names of the places on a map, and who is there. */
export function RegionLabels({
  view: { map, regions, party, groups, pcs },
  pickedId = null,
  hiddenId,
  occupants = true,
  buildings = false,
  hasTokens = true,
  midnights,
  action,
  onPick,
}: RegionLabelsProps) {
  const scale = useScaleAtRest();
  const others = useMemo(
    () => [
      ...groups.map(({ x, y }): Point => [x, y]),
      ...pcs.flatMap(({ split }): Point[] => (split?.mapId === map.id ? [[split.x, split.y]] : [])),
    ],
    [groups, pcs, map.id],
  );
  const labels = useMemo(
    () =>
      labelLayout(regions, scale, {
        occupants,
        buildings,
        pickedId,
        party,
        others,
        midnights,
        hasTokens,
        width: map.width,
      }),
    [
      regions,
      scale,
      occupants,
      buildings,
      pickedId,
      party,
      others,
      midnights,
      hasTokens,
      map.width,
    ],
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
        data-region={region.id}
        style={onMap(point, down)}
        aria-label={region.name}
        title={action}
        aria-description={[occupants && hereNow(region), action].filter(Boolean).join('. ')}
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
          <span className="map-pill" title={hereNow(region)}>
            {said.occupants}
          </span>
        )}
      </button>
    );
  });
}

const hereNow = ({ occupants }: RegionView): string =>
  occupants.length > 0 ? `Here now: ${occupants.join(', ')}` : '';
