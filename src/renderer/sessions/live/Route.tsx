import { CardPicture, pictureOf } from '@renderer/kit';
import { PartyFlag } from '@renderer/places/travel/Tokens';
import { assetUrl } from '@renderer/store/assetUrl';
import { useBoard } from '@renderer/store/useBoard';
import type { Point } from '@shared/places/polygon';
import type { LivePc, RouteView } from '@shared/sessions/live';
import { LARGEST_SHOWN_PX } from '@shared/store/assets';

/** The strip is this many times as wide as high. */
const ASPECT = 785 / 150;
/** Around the points, as a share of the strip's height. */
const MARGIN = 0.28;
/** A party that goes nowhere still sees this share of the map's width. */
const LEAST = 0.3;

/** The piece of the map between where the party came from and where it is heading. */
export function Route({ route, party }: { route: RouteView; party: LivePc[] }) {
  const { map, behind, ahead, places } = route;
  const frame = frameOf(route);
  const inFrame = ([x, y]: Point) => ({
    left: `${((x - frame.x) / frame.w) * 100}%`,
    top: `${((y - frame.y) / frame.h) * 100}%`,
  });
  const line = (points: Point[]) => points.map((point) => point.join()).join(' ');
  const [first] = party;
  return (
    <button
      type="button"
      className="route"
      aria-label={`Map of ${map.name}: open the map`}
      title="Open the map"
      onClick={() => void useBoard.getState().goTo('map')}
    >
      <svg viewBox={`${frame.x} ${frame.y} ${frame.w} ${frame.h}`} aria-hidden="true">
        <image href={assetUrl(map.url, LARGEST_SHOWN_PX)} width={map.width} height={map.height} />
        <polyline points={line(behind)} />
        <polyline className="ahead" points={line(ahead)} />
      </svg>
      {places.map(({ name, at }) => (
        <span key={name}>
          <i className="map-spot" style={inFrame(at)} />
          <b className="map-tag small" style={inFrame(at)}>
            {name}
          </b>
        </span>
      ))}
      <span className="route-party" style={inFrame(route.party)} title="The party">
        {first && pictureOf(first.portrait) ? (
          <CardPicture card={first.portrait} width={96} />
        ) : (
          <PartyFlag size={42} />
        )}
        {party.length > 1 && <b>{party.length}</b>}
      </span>
    </button>
  );
}

/** The smallest piece of the map with all points, in the strip's shape and within the picture. */
export function frameOf({ map, party, behind, ahead }: Omit<RouteView, 'places'>) {
  const points = [party, ...behind, ...ahead];
  const xs = points.map(([x]) => x);
  const ys = points.map(([, y]) => y);
  const [left, right] = [Math.min(...xs), Math.max(...xs)];
  const [top, bottom] = [Math.min(...ys), Math.max(...ys)];
  const high = (bottom - top) / (1 - 2 * MARGIN);
  const wide = (right - left) / (1 - (2 * MARGIN) / ASPECT) / ASPECT;
  const h = Math.max(high, wide, (map.width * LEAST) / ASPECT);
  const w = h * ASPECT;
  const within = (start: number, size: number, whole: number) =>
    size >= whole ? (whole - size) / 2 : Math.min(whole - size, Math.max(0, start));
  return {
    x: within((left + right - w) / 2, w, map.width),
    y: within((top + bottom - h) / 2, h, map.height),
    ...{ w, h },
  };
}
