import { PartyMark } from '@renderer/places/travel/Tokens';
import { linePoints } from '@renderer/places/view/OverPicture';
import { assetUrl } from '@renderer/store/assetUrl';
import { useWindow } from '@renderer/store/useWindow';
import type { Point } from '@shared/places/polygon';
import type { RouteView } from '@shared/sessions/live';
import { LARGEST_SHOWN_PX } from '@shared/store/assets';

/** The strip is this many times as wide as high. */
const ASPECT = 785 / 150;
/** Around the points, as a share of the strip's height. */
const MARGIN = 0.28;
/** A party that goes nowhere still sees this share of the map's width. */
const LEAST = 0.5;

/** This near to the left or right, a name can be wider than its room. */
const SIDE = 0.1;
/** From here on down there is none for it below its place. */
const LOW = 0.68;

interface RouteProps {
  route: RouteView;
  /** The place that they are heading to. */
  headingId: string | null;
}

/**
 * The piece of the map between where the party came from and where it is heading. Pressed, the map
 * opens with that place chosen, ready to set out.
 */
export function Route({ route, headingId }: RouteProps) {
  const { map, behind, ahead, places } = route;
  const frame = frameOf(route);
  // What lies beyond the strip stands at its edge, on that side.
  const inFrame = ([x, y]: Point) => ({
    left: `${held((x - frame.x) / frame.w, 0.04)}%`,
    top: `${held((y - frame.y) / frame.h, 0.08)}%`,
  });
  /** A name keeps clear of the edges: near the lower one it has room above its place. */
  const tag = (at: Point) => {
    const across = (at[0] - frame.x) / frame.w;
    const side = across < SIDE ? ' is-left' : across > 1 - SIDE ? ' is-right' : '';
    const above = (at[1] - frame.y) / frame.h > LOW ? ' is-above' : '';
    const { left, top } = inFrame(at);
    return { className: `map-tag${above}${side}`, style: side ? { top } : { left, top } };
  };
  const openMap = () => {
    const { goTo, showOnMap } = useWindow.getState();
    void (headingId ? showOnMap(headingId) : goTo('map'));
  };
  return (
    <button
      type="button"
      className="route"
      aria-label={`Map of ${map.name}: open the map`}
      title="Open the map"
      onClick={openMap}
    >
      <svg viewBox={`${frame.x} ${frame.y} ${frame.w} ${frame.h}`} aria-hidden="true">
        <image href={assetUrl(map.url, LARGEST_SHOWN_PX)} width={map.width} height={map.height} />
        <polyline points={linePoints(behind)} />
        <polyline className="ahead" points={linePoints(ahead)} />
      </svg>
      {places.map(({ name, at }) => (
        <span key={name}>
          <i className="map-spot" style={inFrame(at)} />
          {!isUnder(route.party, at, frame) && <b {...tag(at)}>{name}</b>}
        </span>
      ))}
      <span className="route-party" style={inFrame(route.party)} title="The party">
        <PartyMark face={route.face} size={42} />
      </span>
    </button>
  );
}

/** The party's token covers a name this near, as a share of the strip's height. */
const TOKEN = 0.45;

/** Whether the party stands on the point, or beside it. The heading below the strip tells where it is. */
const isUnder = (party: Point, [x, y]: Point, { h }: { h: number }): boolean =>
  Math.hypot(party[0] - x, party[1] - y) < h * TOKEN;

const held = (share: number, edge: number): number =>
  Math.min(1 - edge, Math.max(edge, share)) * 100;

/**
 * The piece of the map with all points, in the strip's shape. The picture always fills it: where they
 * don't all fit, the party stays in the middle.
 */
function frameOf({ map, party, behind, ahead }: Omit<RouteView, 'places'>) {
  const points = [party, ...behind, ...ahead];
  const ends = (at: 0 | 1): [number, number] => {
    const places = points.map((point) => point[at]);
    return [Math.min(...places), Math.max(...places)];
  };
  const [left, right] = ends(0);
  const [top, bottom] = ends(1);
  const high = (bottom - top) / (1 - 2 * MARGIN);
  const wide = (right - left) / (1 - (2 * MARGIN) / ASPECT) / ASPECT;
  const most = Math.min(map.width / ASPECT, map.height);
  const h = Math.min(most, Math.max(high, wide, (map.width * LEAST) / ASPECT));
  const w = h * ASPECT;
  const within = (middle: number, size: number, whole: number) =>
    Math.min(whole - size, Math.max(0, middle - size / 2));
  return {
    x: within(wide > most ? party[0] : (left + right) / 2, w, map.width),
    y: within(high > most ? party[1] : (top + bottom) / 2, h, map.height),
    w,
    h,
  };
}
