import { useAnswer } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import type { LegView, TripView } from '@shared/places/travel/travel';
import { onMap } from '../view/useCamera';
import { useTravels } from './travels';
import { useTokenDrag } from './useTokenDrag';
import { Way } from './Way';

/** The trip that is chosen in the log, with its stops. */
export function TripStops({ view: { map } }: { view: MapScreenView }) {
  const tripId = useTravels((s) => s.tripId);
  const trips = useAnswer('trips:view', { mapId: map.id });
  const trip = trips?.find(({ id }) => id === tripId);
  if (!trip) return null;
  const { from, legs } = trip;
  const way = legs.flatMap(({ path, x, y }): Point[] => [...(path ?? []), [x, y]]);
  return (
    <>
      <Way map={map} path={from ? [from, ...way] : way} share={1} />
      {from && <i className="way-end is-start" style={onMap(from)} />}
      {legs.map((leg, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: stops are told apart by their number
        <Stop key={at} trip={trip} leg={leg} index={at} />
      ))}
    </>
  );
}

function Stop({ trip, leg, index }: { trip: TripView; leg: LegView; index: number }) {
  const move = ([x, y]: Point) => void act('trip:movePoint', { tripId: trip.id, index, x, y });
  const { at, handlers } = useTokenDrag(move);
  const place = leg.toName ? `: ${leg.toName}` : '';
  const how = trip.removed ? '' : '. Drag to move it; its travel time is worked out again';
  return (
    <span
      className="trip-stop"
      title={`${trip.name}, stop ${index + 1}${place}${how}`}
      data-fixed={trip.removed || undefined}
      style={onMap(at ?? [leg.x, leg.y])}
      {...(!trip.removed && handlers)}
    >
      {index + 1}
    </span>
  );
}
