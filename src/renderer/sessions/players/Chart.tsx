import { CompassProp } from '@renderer/calendar/props';
import { useOnNew } from '@renderer/kit/useOnNew';
import { PartyToken } from '@renderer/places/travel/Tokens';
import { Way } from '@renderer/places/travel/Way';
import type { MapCamera } from '@renderer/places/view/MapCamera';
import { MapView } from '@renderer/places/view/MapView';
import { linePoints } from '@renderer/places/view/OverPicture';
import { onMap, useCamera } from '@renderer/places/view/useCamera';
import { isSpot, labelName } from '@shared/places/mapLabels';
import type { Point } from '@shared/places/polygon';
import { labelPoint, regionAt } from '@shared/places/regionAt';
import type { PlayersMap, PlayersRegion } from '@shared/sessions/players';
import { type CSSProperties, type PointerEvent, useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { Darkness } from './Darkness';

/** The map as far as the party has been; the rest of it lies in the dark. */
export function Chart({ map, isOnRoad }: { map: PlayersMap | null; isOnRoad: boolean }) {
  if (map) return <Charted key={map.id} map={map} />;
  return (
    <section className="chart is-empty" aria-label="Map">
      <CompassProp />
      <h2>Uncharted</h2>
      <p>
        {isOnRoad
          ? 'Your map shows the places you have been, not the road between them.'
          : 'The party has not been placed on a map yet.'}
      </p>
    </section>
  );
}

/** A place that is pointed at, and where the pointer is in the map's frame. */
interface Pointed {
  id: string;
  x: number;
  y: number;
}

function Charted({ map }: { map: PlayersMap }) {
  const { regions, party, width, height } = map;
  const [pointed, setPointed] = useState<Pointed | null>(null);
  const pointer = useRef<PointerPlace>({ x: 0, y: 0, isTouch: false });
  const region = regions.find(({ id }) => id === pointed?.id);
  const size = width && height ? ([width, height] as const) : null;
  const pointAt = (point: Point | null) => {
    const { x, y, isTouch } = pointer.current;
    // A finger leaves the map as soon as it is lifted, and what it touched is still to be read.
    if (!point && isTouch) return;
    const under = point && regionAt(point, regions, size);
    setPointed(under ? { id: under.id, x, y } : null);
  };
  return (
    <section
      className="chart"
      aria-label={`Map of ${map.name}`}
      {...followPointer((at) => {
        pointer.current = at;
      })}
    >
      <MapView
        map={map}
        layer={
          <g className="chart-over">{region && <polygon points={linePoints(region.polygon)} />}</g>
        }
        labels={
          <>
            {size && <Darkness size={size} regions={regions} light={lightAt(map)} />}
            {regions.map((region) => (
              <RegionName key={region.id} region={region} map={map} />
            ))}
            {party && <Party map={map} party={party} />}
          </>
        }
        onMapHover={pointAt}
        onMapClick={pointAt}
      >
        <ShowRegions map={map} />
        <Foot map={map} />
        {region && (
          <div
            className="chart-note"
            role="status"
            style={{ '--x': `${pointed!.x}px`, '--y': `${pointed!.y}px` } as CSSProperties}
          >
            <b>{region.name}</b>
            {region.note || 'You have been here.'}
          </div>
        )}
      </MapView>
    </section>
  );
}

function Party({ map, party }: { map: PlayersMap; party: NonNullable<PlayersMap['party']> }) {
  const { name, face, way, colour, x, y } = party;
  return (
    <>
      <Way map={map} path={way} share={1} colour={colour} />
      {way[0] && <i className="way-end is-start" style={onMap(way[0])} />}
      <PartyToken name={name} face={face} at={[x, y]} />
    </>
  );
}

/** Where the party stands. While it is on the road, the middle of what it has seen. */
function lightAt({ party, regions }: PlayersMap): Point {
  if (party) return [party.x, party.y];
  const { left, right, top, bottom } = around(regions);
  return [(left + right) / 2, (top + bottom) / 2];
}

function around(regions: readonly PlayersRegion[]) {
  const points = regions.flatMap(({ polygon }) => polygon);
  const [xs, ys] = [points.map(([x]) => x), points.map(([, y]) => y)];
  return {
    left: Math.min(...xs),
    right: Math.max(...xs),
    top: Math.min(...ys),
    bottom: Math.max(...ys),
  };
}

const isPartyIn = (region: PlayersRegion, { regions, party }: PlayersMap): boolean =>
  !!party && regionAt([party.x, party.y], regions, null) === region;

/** What a region's name stands by: the party, while it is there. */
const nameAt = (region: PlayersRegion, map: PlayersMap): Point =>
  isPartyIn(region, map) ? lightAt(map) : labelPoint(region, map.regions);

interface PointerPlace {
  x: number;
  y: number;
  isTouch: boolean;
}

/** Hears where the pointer is before the map does. */
function followPointer(onMove: (at: PointerPlace) => void) {
  const follow = ({ clientX, clientY, pointerType, currentTarget }: PointerEvent) => {
    const { left, top } = currentTarget.getBoundingClientRect();
    onMove({ x: clientX - left, y: clientY - top, isTouch: pointerType === 'touch' });
  };
  return { onPointerMoveCapture: follow, onPointerDownCapture: follow };
}

/** A name stands this far below the party, or below the mark of a town. */
const BELOW_PARTY_PX = 42;
const BELOW_SPOT_PX = 22;

function RegionName({ region, map }: { region: PlayersRegion; map: PlayersMap }) {
  const isHere = isPartyIn(region, map);
  const point = nameAt(region, map);
  const isMarked = isSpot(region) && !isHere;
  return (
    <>
      {isMarked && <i className="chart-spot" style={onMap(point)} />}
      <span
        className="chart-name"
        style={onMap(point, isHere ? BELOW_PARTY_PX : isMarked ? BELOW_SPOT_PX : 0)}
      >
        {labelName(region.name)}
      </span>
    </>
  );
}

/** What the compass and the words under it take of a corner, with the names around. */
const FOOT = { width: 340, height: 190 };
const COMPASS_WIDTH = 170;

/** The compass lies where no name is. */
function Foot({ map }: { map: PlayersMap }) {
  const { x, y, scale, frame } = useStore(useCamera().state);
  const names = map.regions.map((region) => nameAt(region, map));
  const isFree = (isInWay: (left: number) => boolean) =>
    !names.some(
      ([px, py]) => y + py * scale > frame.height - FOOT.height && isInWay(x + px * scale),
    );
  const isLeftFree = isFree((left) => left < COMPASS_WIDTH + 60);
  const isRightFree = isFree((left) => left > frame.width - FOOT.width);
  const place = isLeftFree ? '' : isRightFree ? ' is-right' : ' is-crowded';
  return (
    <div className={`chart-foot${place}`}>
      <CompassProp />
      <p>Places you have been. Point at one to read about it.</p>
    </div>
  );
}

/** So much more than the places themselves is shown at first. */
const AROUND = 1.35;

/** Closer than this, the picture is only blurred. */
const CLOSEST = 2;

/**
 * Opens the map on what the party has seen of it, and does so again when the party has left the view:
 * who turned the screen towards the players can't follow it by hand.
 */
function ShowRegions({ map }: { map: PlayersMap }) {
  const camera = useCamera();
  const newest = useRef(map);
  newest.current = map;
  useEffect(() => onFrameSize(camera, () => showRegions(camera, newest.current)), [camera]);
  const [x, y] = lightAt(map);
  useOnNew(`${x} ${y}`, (before) => {
    const seen = camera.visible();
    const isSeen = x > seen.x && x < seen.x + seen.w && y > seen.y && y < seen.y + seen.h;
    if (before !== undefined && !isSeen) showRegions(camera, map);
  });
  return null;
}

/** Whenever the map's frame has another size; the answer ends that. */
function onFrameSize({ state }: MapCamera, show: () => void): () => void {
  if (state.getState().frame.width > 0) show();
  return state.subscribe(({ frame }, before) => {
    const isOther = frame.width !== before.frame.width || frame.height !== before.frame.height;
    if (isOther && frame.width > 0) show();
  });
}

function showRegions(camera: MapCamera, { regions, width, height }: PlayersMap): void {
  const { left, right, top, bottom } = around(regions);
  const { frame, scale, fitScale } = camera.state.getState();
  const fits = Math.min(frame.width / (right - left), frame.height / (bottom - top)) / AROUND;
  const fills = Math.max(frame.width / (width ?? 1), frame.height / (height ?? 1));
  const filling = width && height ? Math.min(fills, fits * AROUND) : 0;
  const next = Math.min(Math.max(fitScale, fits, filling), CLOSEST * fitScale);
  camera.zoom(next / scale);
  camera.centre([
    within((left + right) / 2, frame.width / next, width),
    within((top + bottom) / 2, frame.height / next, height),
  ]);
}

/** The middle of what is seen, moved so that nothing beside the picture is seen with it. */
function within(middle: number, seen: number, whole: number | null): number {
  if (!whole) return middle;
  return seen >= whole ? whole / 2 : Math.min(Math.max(middle, seen / 2), whole - seen / 2);
}
