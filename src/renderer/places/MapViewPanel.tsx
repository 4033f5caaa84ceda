import { Button } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { Unrolling } from './MapScreen';
import { MapSheet } from './sheet/MapSheet';

interface MapViewPanelProps {
  mapId: string;
  /** Turns to another map in the same place. */
  showMap: (mapId: string) => void;
  onClose: () => void;
}

/** A map with all its tools, in place of the cards of a board. */
export function MapViewPanel({ mapId, showMap, onClose }: MapViewPanelProps) {
  const view = useAnswer('mapscreen:view', { mapId });
  return (
    <>
      <div className="viewbar map-view-bar">
        {view && <b>Map view: {view.map.name}</b>}
        <Button look="main" onClick={onClose}>
          Back to the cards
        </Button>
      </div>
      {view ? (
        <MapSheet key={mapId} view={view} showMap={showMap} />
      ) : (
        <main className="workspace map-none" aria-label="Map">
          <Unrolling />
        </main>
      )}
    </>
  );
}
