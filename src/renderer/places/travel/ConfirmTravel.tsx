import {
  Button,
  CheckBox,
  Field,
  IconButton,
  Select,
  useOnce,
  WindowBarContext,
} from '@renderer/kit';
import { useBoard, useUnits } from '@renderer/store/useBoard';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { MapInfo } from '@shared/places/maps';
import { distanceWords, speedWords, TRAVEL_PACES, type Units } from '@shared/stats/units';
import { Pencil, X } from 'lucide-react';
import {
  type FormEvent,
  type KeyboardEvent,
  lazy,
  type ReactNode,
  Suspense,
  useContext,
  useId,
} from 'react';
import { useCamera } from '../view/useCamera';
import { momentText } from './momentText';
import type { PendingMove } from './pendingMove';
import { usePlannedChecks, useRoadChecks } from './roadChecks';
import { askTokenName } from './tokenActions';
import { moveKm, OWN_SPEED, useTripTime } from './tripTime';
import { useWindowPlace } from './useWindowPlace';

/** It brings all roll tables along. */
const TravelChecks = lazy(async () => ({
  default: (await import('./TravelChecks')).TravelChecks,
}));

/** A longer trip is told that the map may have another scale. */
const DAY_MIN = 1440;
/** Shorter trips meet nobody. */
const CHECKED_MIN = 60;

interface ConfirmTravelProps {
  view: MapScreenView;
  /** Another one needs another `key`. */
  move: PendingMove;
  /** While the way is drawn on the map. */
  hidden?: boolean;
  /** The move was made, or given up. */
  onDone: () => void;
  onSetScale: () => void;
  /** Draws a way on the map; `edit`: goes on with the one there is. */
  onDrawPath?: (edit: boolean) => void;
  onDeletePath: () => void;
}

/** Asks how a token gets to where it was dropped. It lies over the map and can be dragged aside. */
export function ConfirmTravel({ view, move, hidden = false, ...on }: ConfirmTravelProps) {
  const { map, party } = view;
  const { group, estimate, to } = move;
  const isPlacing = !group && !party;
  const path = group || isPlacing ? null : move.path;
  const km = moveKm(view, { ...move, path });
  const time = useTripTime(km, estimate.minutes);
  const isOnDesk = useContext(WindowBarContext) !== null;
  const { style, bar } = useWindowPlace(`cv-confirm-travel-pos${isOnDesk ? '-desk' : ''}`);
  const partyName = useBoard((s) => s.info?.partyName ?? 'The party');
  const name = group
    ? (view.groups.find(({ id }) => id === group.id)?.name ?? group.name)
    : partyName;
  const isParty = !group && !isPlacing;
  usePlannedChecks(move.id, isParty ? time.total : 0);
  const camera = useCamera();
  const close = () => {
    // Not to what comes up on the map instead: a second Enter would stop the trip at once.
    camera.focus();
    on.onDone();
  };

  const [go, isGoing] = useOnce(async (teleport: boolean) => {
    const minutes = teleport || isPlacing ? 0 : time.total;
    const { act } = useBoard.getState();
    const spot = { x: to[0], y: to[1], minutes };
    const done = group
      ? await act('group:move', { groupId: group.id, ...spot })
      : await act('party:move', {
          ...{ mapId: map.id, ...spot },
          ...(teleport ? { teleport } : path && { path }),
        });
    if (done !== undefined) close();
  });
  const canGo = (isPlacing || time.isKnown) && !isGoing;
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (canGo) void go(false);
  };
  const closeByKey = ({ key }: KeyboardEvent) => {
    // What was rolled for the way is not thrown away by a key.
    const isRolled = useRoadChecks.getState().checks.some(Boolean);
    if (key === 'Escape' && !isRolled) close();
  };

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
                <PathChoice path={path} {...on} />
              </p>
            )}
            {(time.atPace ?? 0) > DAY_MIN && <LongWay map={map} />}
          </div>
          {isParty && time.total >= CHECKED_MIN && (
            <Suspense fallback={null}>
              <TravelChecks
                region={view.regions.find((region) => region.locationId === estimate.toLocationId)}
              />
            </Suspense>
          )}
          <p className="hint trip-note">
            {group
              ? `The clock stays: it follows the party only. The trip goes in ${name}'s Travel Log.`
              : 'Once travel path is confirmed, advance the clock to move party token in game time. Travel Log notes are automatically updated.'}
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
        <MapScale map={map} onSetScale={on.onSetScale} />
      </footer>
    </form>
  );
}

type TripTime = ReturnType<typeof useTripTime>;

interface RouteProps {
  move: PendingMove;
  km: number | null;
  isDrawn: boolean;
}

function Route({ move: { estimate }, km, isDrawn }: RouteProps) {
  const units = useUnits();
  return (
    <p className="trip-way">
      <b>{estimate.fromName ?? 'Start'}</b>
      <span data-drawn={isDrawn || undefined}>
        <i />
        <em>{km === null ? 'No map scale' : lengthWords(km, units)}</em>
        <i />
      </span>
      <b>{estimate.toName ?? 'Destination'}</b>
    </p>
  );
}

function lengthWords(km: number, units: Units): string {
  const { n, unit } = distanceWords(km, units);
  return `${n} ${unit}`;
}

function Time({ time, isParty }: { time: TripTime; isParty: boolean }) {
  const clockMin = useBoard((s) => s.info?.clockMin ?? 0);
  const def = useBoard((s) => s.calendar?.def);
  const field = (name: 'hours' | 'minutes', label: string): ReactNode => (
    <>
      <input
        className="input"
        aria-label={label}
        inputMode="decimal"
        autoComplete="off"
        autoFocus={name === 'hours'}
        maxLength={6}
        value={time[name]}
        onFocus={(event) => event.currentTarget.select()}
        onChange={(event) => time.typeTime(name, event.target.value)}
      />
      <span>{name}</span>
    </>
  );
  return (
    <div className="trip-when">
      <p>
        {field('hours', 'Hours')}
        {field('minutes', 'Minutes')}
      </p>
      {isParty && time.total > 0 && (
        <p className="arrive">
          There on <b>{momentText(def, clockMin + time.total, clockMin)}</b>
        </p>
      )}
    </div>
  );
}

function Pace({ time }: { time: TripTime }) {
  const id = useId();
  const units = useUnits();
  const paces = TRAVEL_PACES.map(({ name, mph, kmh }) => {
    const speed = speedWords(units === 'imperial' ? mph : kmh, units);
    return { value: name as string, label: `${name} (${speed})` };
  });
  return (
    <div className="trip-pace">
      <Select
        id={id}
        label="Pace"
        value={time.pace}
        options={[...paces, { value: OWN_SPEED, label: 'Own speed…' }]}
        onChange={time.choosePace}
      />
      {time.pace === OWN_SPEED && (
        <Field id={`${id}-speed`} label="Speed">
          <p>
            <input
              id={`${id}-speed`}
              className="input"
              inputMode="decimal"
              autoComplete="off"
              maxLength={6}
              value={time.speed}
              onFocus={(event) => event.currentTarget.select()}
              onChange={(event) => time.typeSpeed(event.target.value)}
            />
            {units === 'imperial' ? 'miles' : 'kilometres'} per hour
          </p>
        </Field>
      )}
    </div>
  );
}

type PathChoiceProps = Pick<PendingMove, 'path'> &
  Pick<ConfirmTravelProps, 'onDrawPath' | 'onDeletePath'>;

function PathChoice({ path, onDrawPath, onDeletePath }: PathChoiceProps) {
  if (!path)
    return (
      <>
        <span>Straight line</span>
        {onDrawPath && (
          <Button look="link" title="Draw the way the party goes" onClick={() => onDrawPath(false)}>
            Draw path
          </Button>
        )}
      </>
    );
  return (
    <>
      {/* With the one where they go. */}
      <span>{path.length + 1} points</span>
      <Button look="link" title="Move, add or remove points" onClick={() => onDrawPath?.(true)}>
        Edit
      </Button>
      <Button look="link" title="Back to a straight line" onClick={onDeletePath}>
        Delete
      </Button>
    </>
  );
}

function LongWay({ map: { widthKm } }: { map: MapInfo }) {
  const units = useUnits();
  return (
    <p className="hint">
      More than a day on the road: this map is drawn at{' '}
      {widthKm ? lengthWords(widthKm, units) : 'a large scale'} across. For a shorter trip, type the
      time, or change the map scale below.
    </p>
  );
}

function MapScale({ map, onSetScale }: { map: MapInfo; onSetScale: () => void }) {
  const { id: mapId, widthKm, scaleKey } = map;
  const units = useUnits();
  if (!widthKm)
    return (
      <p className="trip-scale">
        <Button look="link" onClick={onSetScale}>
          Set map scale…
        </Button>{' '}
        to work out distance and time
      </p>
    );
  return (
    <p className="trip-scale">
      Map scale: {lengthWords(widthKm, units)} across ·
      <Button look="link" onClick={onSetScale}>
        Change…
      </Button>
      <CheckBox
        title="Show the scale key on the map"
        checked={scaleKey}
        onChange={(shown) => void useBoard.getState().act('map:setScaleKey', { mapId, shown })}
      >
        Scale key
      </CheckBox>
    </p>
  );
}
