import { Button, IconButton, useOnce, useWindowPlace, WindowBarContext } from '@renderer/kit';
import { late } from '@renderer/kit/late';
import { act } from '@renderer/store/useWindow';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import type { MapScreenView } from '@shared/places/mapScreen';
import { Pencil, X } from 'lucide-react';
import { type FormEvent, type KeyboardEvent, useContext, useEffect, useRef } from 'react';
import { useCamera } from '../view/useCamera';
import type { PendingMove } from './pendingMove';
import { usePlannedChecks, useRoadChecks } from './roadChecks';
import { LongWay, MapScale, Pace, PathChoice, Route, Time } from './TripFields';
import { askTokenName, usePartyName } from './tokenActions';
import { endMove, useTravels } from './travels';
import { moveKm, useTripTime } from './tripTime';

/** It brings all roll tables along. */
const TravelChecks = late(async () => (await import('./TravelChecks')).TravelChecks);

/** Shorter trips meet nobody. */
const CHECKED_MIN = 60;

interface ConfirmTravelProps {
  view: MapScreenView;
  /** Another one needs another `key`. */
  move: PendingMove;
  /** While the way is drawn on the map. */
  hidden: boolean;
  onSetScale: () => void;
  /** A way is now drawn on the map. */
  onDrawPath?: () => void;
}

/** Asks how a token gets to where it was dropped. It lies over the map and can be dragged aside. */
export function ConfirmTravel({ view, move, hidden, onSetScale, onDrawPath }: ConfirmTravelProps) {
  const { map, party } = view;
  const { group, estimate, to } = move;
  const isPlacing = !group && !party;
  const path = group || isPlacing ? null : move.path;
  const km = moveKm(view, { ...move, path });
  const time = useTripTime(km, estimate.minutes);
  const isOnDesk = useContext(WindowBarContext) !== null;
  const { style, bar } = useWindowPlace(`cv-confirm-travel-pos${isOnDesk ? '-desk' : ''}`);
  const partyName = usePartyName();
  const name = group
    ? (view.groups.find(({ id }) => id === group.id)?.name ?? group.name)
    : partyName;
  const isParty = !group && !isPlacing;
  usePlannedChecks(move.id, isParty ? time.total : 0);
  const camera = useCamera();
  const close = () => {
    // Not to what comes up on the map instead: a second Enter would stop the trip at once.
    camera.focus();
    endMove();
  };

  const [go, isGoing] = useOnce(async (teleport: boolean) => {
    const minutes = teleport || isPlacing ? 0 : time.total;
    const spot = { x: to[0], y: to[1], minutes };
    const done = group
      ? await act('group:move', { groupId: group.id, ...spot })
      : await act('party:move', {
          mapId: map.id,
          ...spot,
          ...(teleport ? { teleport } : path && { path }),
        });
    if (done !== undefined) close();
  });
  const canGo = (isPlacing || time.isKnown) && !isGoing;
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (canGo) void go(false);
  };
  // What was rolled, drawn or typed for the way is not thrown away by a key, nor by a look elsewhere.
  const isWorkedOn = () =>
    hidden || !!path || time.isTyped || useRoadChecks.getState().checks.some(Boolean);
  const closeByKey = ({ key }: KeyboardEvent) => {
    if (key === 'Escape' && !isWorkedOn()) close();
  };
  const leave = useRef(() => {});
  useEffect(() => {
    leave.current = () => {
      if (!isWorkedOn() && useTravels.getState().move?.id === move.id) endMove();
    };
  });
  useEffect(() => () => leave.current(), []);

  return (
    <form
      className="trip on-paper"
      aria-label="Travel"
      hidden={hidden}
      style={style}
      onSubmit={submit}
      onKeyDown={closeByKey}
    >
      <header title="Drag to move this window" {...bar}>
        <h2>{isPlacing ? 'Place the party' : `Travel: ${name}`}</h2>
        {!isPlacing && (
          <IconButton
            icon={Pencil}
            label="Rename the token"
            onClick={() => askTokenName(view, group?.id ?? null)}
          />
        )}
        <IconButton icon={X} label="Close" onClick={close} />
      </header>
      {isPlacing ? (
        <p className="trip-place">The party starts at {estimate.toName ?? 'this spot'}.</p>
      ) : (
        <>
          <Route move={move} km={km} isDrawn={!!path} />
          <Time time={time} isParty={isParty} />
          <div className="trip-fields">
            {km !== null && <Pace time={time} />}
            {isParty && (
              <p className="trip-path">
                <span className="field-label">Path</span>
                <PathChoice move={move} onDrawPath={onDrawPath} />
              </p>
            )}
            {(time.atPace ?? 0) > MINUTES_PER_DAY && <LongWay map={map} />}
          </div>
          {isParty && time.total >= CHECKED_MIN && (
            <TravelChecks
              region={view.regions.find((region) => region.locationId === estimate.toLocationId)}
            />
          )}
          <p className="hint trip-note">
            {group
              ? `The clock stays: it follows the party only. The trip goes in ${name}’s travel log.`
              : 'Once you confirm, the party walks as the clock moves, and the travel log keeps up by itself.'}
          </p>
        </>
      )}
      <footer>
        <div>
          <Button onClick={close}>Cancel</Button>
          {!isPlacing && (
            <Button
              title="Moves the party there at once; no time passes"
              disabled={isGoing}
              onClick={() => void go(true)}
            >
              Teleport
            </Button>
          )}
          <Button look="main" submit disabled={!canGo} autoFocus={isPlacing}>
            {isPlacing ? 'Place the party' : 'Confirm travel'}
          </Button>
        </div>
        <MapScale map={map} onSetScale={onSetScale} />
      </footer>
    </form>
  );
}
