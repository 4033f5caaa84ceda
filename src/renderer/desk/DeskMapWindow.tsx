import { Empty } from '@renderer/kit';
import type { MapInfo } from '@shared/places/maps';
import { DeskWindow } from './DeskWindow';

export function DeskMapWindow({ map }: { map: MapInfo | null }) {
  return (
    <DeskWindow title={map?.name ?? 'Map'} kind="map">
      {map ? (
        <div className="map-view">
          <img src={map.url} alt={`Map of ${map.name}`} />
        </div>
      ) : (
        <Empty emblem="emblem-location" title="No map yet">
          The first map of the campaign lies here.
        </Empty>
      )}
    </DeskWindow>
  );
}
