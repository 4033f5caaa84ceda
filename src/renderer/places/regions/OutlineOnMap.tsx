import type { MapInfo } from '@shared/places/maps';
import type { Point } from '@shared/places/polygon';
import { memo, type PointerEvent } from 'react';
import { linePoints, OverPicture } from '../view/OverPicture';
import { onMap, useCamera, useScaleAtRest } from '../view/useCamera';
import { outline, useOutline } from './outline';

/** The corners drawn so far. */
export function DrawnCorners({ map }: { map: MapInfo }) {
  const corners = useOutline((s) => s.corners);
  return (
    <>
      <OverPicture map={map}>
        <polyline className="map-drawn" points={linePoints(corners)} />
      </OverPicture>
      {corners.map((point, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: corners are told apart by their place
        <i key={at} className={at === 0 ? 'map-dot is-first' : 'map-dot'} style={onMap(point)} />
      ))}
    </>
  );
}

/** Nearer to the one before, a corner gets its handle when the map is zoomed in. */
const LEAST_APART_PX = 12;

/** The area that is being reshaped, with a handle on every corner. */
export function ShapeHandles({ map }: { map: MapInfo }) {
  const { corners, picked } = useOutline();
  const apart = LEAST_APART_PX / useScaleAtRest();
  let last: Point = [-Infinity, 0];
  const hasRoom = ([x, y]: Point) => Math.hypot(x - last[0], y - last[1]) >= apart;
  return (
    <>
      <OverPicture map={map}>
        <polygon className="map-shape" points={linePoints(corners)} />
      </OverPicture>
      {corners.map((point, at) => {
        const isPicked = picked.includes(at);
        if (!isPicked && !hasRoom(point)) return null;
        last = point;
        // biome-ignore lint/suspicious/noArrayIndexKey: corners are told apart by their place
        return <Corner key={at} at={at} point={point} isPicked={isPicked} />;
      })}
    </>
  );
}

interface CornerProps {
  at: number;
  point: Point;
  isPicked: boolean;
}

const Corner = memo(function Corner({ at, point, isPicked }: CornerProps) {
  const camera = useCamera();
  const press = (event: PointerEvent) => {
    // The map beneath would be moved.
    event.stopPropagation();
    if (event.button !== 0) return;
    if (event.shiftKey) {
      outline.pickAlso(at);
      return;
    }
    event.currentTarget.setPointerCapture(event.pointerId);
    outline.hold(at, camera.toImage(event.clientX, event.clientY));
  };
  return (
    <span
      className="map-corner"
      data-at={at}
      data-picked={isPicked || undefined}
      style={onMap(point)}
      onPointerDown={press}
      onPointerMove={({ clientX, clientY }) => outline.drag(camera.toImage(clientX, clientY))}
      onLostPointerCapture={outline.letGo}
    />
  );
});
