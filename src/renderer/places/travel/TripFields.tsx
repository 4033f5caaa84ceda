import { Button, CheckBox, Field, Select } from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { act, useUnits, useWindow } from '@renderer/store/useWindow';
import { distanceWords, speedWords, TRAVEL_PACES, type Units } from '@shared/basics/units';
import type { MapInfo } from '@shared/places/maps';
import type { Point } from '@shared/places/polygon';
import { type ReactNode, useId } from 'react';
import { momentText } from './momentText';
import { pathDraft } from './pathDraft';
import type { PendingMove } from './pendingMove';
import { useTravels } from './travels';
import { OWN_SPEED, type useTripTime } from './tripTime';

type TripTime = ReturnType<typeof useTripTime>;

interface RouteProps {
  move: PendingMove;
  km: number | null;
  isDrawn: boolean;
}

export function Route({ move: { estimate }, km, isDrawn }: RouteProps) {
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

export function Time({ time, isParty }: { time: TripTime; isParty: boolean }) {
  const clockMin = useWindow((s) => s.info?.clockMin ?? 0);
  const def = useWindow((s) => s.calendar?.def);
  const field = (name: 'hours' | 'minutes', label: string): ReactNode => (
    <>
      <input
        className="input"
        aria-label={label}
        inputMode="decimal"
        autoComplete="off"
        // On a phone the keyboard would cover the way.
        autoFocus={name === 'hours' && !phoneLayout}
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

export function Pace({ time }: { time: TripTime }) {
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

interface PathChoiceProps {
  move: PendingMove;
  onDrawPath?: () => void;
}

export function PathChoice({ move, onDrawPath }: PathChoiceProps) {
  const { path } = move;
  const draw = (points?: Point[]) => {
    pathDraft.begin(points);
    onDrawPath?.();
  };
  if (!path)
    return (
      <>
        <span>Straight line</span>
        <Button look="link" title="Draw the way the party goes" onClick={() => draw()}>
          Draw path
        </Button>
      </>
    );
  return (
    <>
      {/* With the one where they go. */}
      <span>{path.length + 1} points</span>
      <Button
        look="link"
        title="Move, add or remove points"
        onClick={() => draw([...path, move.to])}
      >
        Edit
      </Button>
      <Button
        look="link"
        title="Back to a straight line"
        onClick={() => useTravels.setState({ move: { ...move, path: null } })}
      >
        Delete
      </Button>
    </>
  );
}

export function LongWay({ map: { widthKm } }: { map: MapInfo }) {
  const units = useUnits();
  return (
    <p className="hint">
      More than a day on the road: this map is drawn at{' '}
      {widthKm ? lengthWords(widthKm, units) : 'a large scale'} across. For a shorter trip, type the
      time, or change the map scale below.
    </p>
  );
}

export function MapScale({ map, onSetScale }: { map: MapInfo; onSetScale: () => void }) {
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
        onChange={(shown) => void act('map:setScaleKey', { mapId, shown })}
      >
        Scale key
      </CheckBox>
    </p>
  );
}
