import { askName, Button, CheckBox, IconButton, Mark } from '@renderer/kit';
import { act, useUnits, useWindow } from '@renderer/store/useWindow';
import { distanceText } from '@shared/basics/units';
import { durationText } from '@shared/calendar/clock';
import type { LegView, TripView } from '@shared/places/travel/travel';
import { Pencil } from 'lucide-react';
import { momentText } from './momentText';

/** The height of a trip's row, as in the styles. */
export const TRIP_PX = 57;

interface TripRowProps {
  trip: TripView;
  isPicked: boolean;
  /** The party is still on its way. */
  isUnderWay: boolean;
  isTicked: boolean;
  onTick: (isTicked: boolean) => void;
  onPick: (tripId: string | null) => void;
}

export function TripRow({ trip, isPicked, isUnderWay, isTicked, onTick, onPick }: TripRowProps) {
  const { id: tripId, name } = trip;
  const rename = () =>
    askName({
      title: 'Rename the trip',
      label: 'Trip name',
      value: name,
      maxLength: 200,
      onDone: (name) => act('trip:update', { tripId, name }),
    });
  return (
    <li className={isPicked ? 'pointable is-picked' : 'pointable'}>
      <CheckBox checked={isTicked} onChange={onTick}>
        <span className="sr">Select {name}</span>
      </CheckBox>
      <div>
        <span className="trip-title">
          <button
            type="button"
            className="trip-name"
            title="Click to show it on the map and see each stop; drag a stop on the map to move it"
            aria-expanded={isPicked}
            onClick={() => onPick(isPicked ? null : tripId)}
          >
            {name}
          </button>
          {isUnderWay && <Mark tone="warn">on the road</Mark>}
        </span>
        <p>
          <Summary trip={trip} />
        </p>
      </div>
      <IconButton
        icon={Pencil}
        label={`Rename ${name}`}
        title="Rename"
        className="when-pointed"
        onClick={rename}
      />
    </li>
  );
}

export function DeletedTrip({ trip }: { trip: TripView }) {
  const bringBack = () => act('trip:remove', { tripIds: [trip.id], removed: false });
  return (
    <li>
      <div>
        <span className="trip-title">
          <b>{trip.name}</b>
        </span>
        <p>
          <Summary trip={trip} />
        </p>
      </div>
      <Button look="link" onClick={() => void bringBack()}>
        Bring back
      </Button>
    </li>
  );
}

/** "33 mi · 10 h 50 min · from 14 Marrowtide, 21:40" */
function Summary({ trip: { legs, km, minutes, startMin } }: { trip: TripView }) {
  const units = useUnits();
  const moment = useMoment();
  return [
    legs.length > 1 && `${legs.length} legs`,
    km !== null && distanceText(km, units),
    minutes > 0 && durationText(minutes),
    startMin !== null && `from ${moment(startMin)}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

export function TripLegs({ legs }: { legs: readonly LegView[] }) {
  const units = useUnits();
  const moment = useMoment();
  const legText = ({ departMin, minutes, km, toName }: LegView) =>
    [
      `${moment(departMin)}: to ${toName ?? 'a spot on the map'}`,
      km !== null && distanceText(km, units),
      minutes > 0 && durationText(minutes),
    ]
      .filter(Boolean)
      .join(', ');
  return (
    <ol className="trip-legs">
      {legs.map((leg, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: legs are told apart by their number
        <li key={at}>{legText(leg)}</li>
      ))}
    </ol>
  );
}

function useMoment(): (minutes: number) => string {
  const def = useWindow((s) => s.calendar?.def);
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  return (minutes) => momentText(def, minutes, clockMin);
}
