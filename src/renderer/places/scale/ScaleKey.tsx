import { act, useUnits } from '@renderer/store/useWindow';
import type { MapInfo } from '@shared/places/maps';
import type { Point } from '@shared/places/polygon';
import { scaleKeyLength } from '@shared/places/scaleKey';
import { memo, type PointerEvent, useState } from 'react';
import { useStore } from 'zustand';
import { useCamera } from '../view/useCamera';
import { KEY_HEIGHT, ScaleBar } from './ScaleBar';

const FROM_EDGE_PX = 14;
const BELOW_PX = 8;

/** What a map's view leaves free for the key in its usual place, under the picture. */
export function roomForKey({ scaleKey, widthKm, scaleKeyY }: MapInfo): number {
  return scaleKey && widthKm && scaleKeyY === null ? KEY_HEIGHT + FROM_EDGE_PX : 0;
}

const Bars = memo(ScaleBar);

interface ScaleKeyProps {
  map: MapInfo;
  /** Where a right-click has a menu of its own. Without it, one hides the key. */
  hasMenu?: boolean;
}

/**
 * What a distance looks like at the present zoom. Its usual place is under the picture, or at the lower
 * left of what is seen of it; dragged to another place, it stays over that point of the map.
 */
export function ScaleKey({ map, hasMenu = false }: ScaleKeyProps) {
  const camera = useCamera();
  const units = useUnits();
  const { scale, x, y, frame } = useStore(camera.state);
  const [dragged, setDragged] = useState<Point | null>(null);
  const [grip, setGrip] = useState<Point | null>(null);
  const km = scaleKeyLength(map, scale, units);
  if (km === null) return null;

  const [keyX, keyY] = dragged ?? [map.scaleKeyX, map.scaleKeyY];
  const left = keyX === null ? Math.max(x, 0) + FROM_EDGE_PX : x + keyX * scale;
  const top =
    keyY === null
      ? Math.min(y + map.height! * scale + BELOW_PX, frame.height - KEY_HEIGHT - FROM_EDGE_PX)
      : y + keyY * scale;

  const release = async () => {
    setGrip(null);
    if (!dragged) return;
    await act('map:setScaleKey', { mapId: map.id, x: dragged[0], y: dragged[1] });
    setDragged(null);
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: by keys, the key is shown and hidden as a tool
    <div
      className="scale-key"
      style={{ transform: `translate(${Math.round(left)}px, ${Math.round(top)}px)` }}
      title={`Scale key: drag to move it, right-click ${hasMenu ? 'for scale, units and grid' : 'to hide it'}`}
      onPointerDown={(event: PointerEvent<HTMLElement>) => {
        if (event.button !== 0) return;
        event.currentTarget.setPointerCapture(event.pointerId);
        setGrip([event.clientX - left, event.clientY - top]);
      }}
      onPointerMove={({ clientX, clientY }) => {
        if (!grip) return;
        const next: Point = [(clientX - grip[0] - x) / scale, (clientY - grip[1] - y) / scale];
        const before = [(left - x) / scale, (top - y) / scale] as const;
        const isMoved = Math.hypot(next[0] - before[0], next[1] - before[1]) * scale > 0.5;
        if (dragged || isMoved) setDragged(next);
      }}
      onPointerUp={() => void release()}
      onPointerCancel={() => {
        setGrip(null);
        setDragged(null);
      }}
      onContextMenu={(event) => {
        if (hasMenu) return;
        event.preventDefault();
        event.stopPropagation();
        void act('map:setScaleKey', { mapId: map.id, shown: false });
      }}
    >
      <Bars km={km} px={(km / map.widthKm!) * map.width! * scale} units={units} />
    </div>
  );
}
