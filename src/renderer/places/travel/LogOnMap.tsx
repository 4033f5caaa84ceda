import type { MapScreenView } from '@shared/places/mapScreen';
import { TravelLog } from './TravelLog';
import { useTravels } from './travels';

/** The Travel Log; the trip that is chosen in it lies on the map. */
export function LogOnMap({ view, onClose }: { view: MapScreenView; onClose: () => void }) {
  const { tripId, logAsk } = useTravels();
  return (
    <TravelLog
      view={view}
      pickedId={tripId}
      onPick={(tripId) => useTravels.setState({ tripId })}
      ask={logAsk}
      onClose={onClose}
    />
  );
}
