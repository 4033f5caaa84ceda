import { motionMs } from '@renderer/kit';
import type { Point } from '@shared/places/polygon';
import { pathFraction, pointAlong } from '@shared/places/travel/road';
import type { PartyPlace, Road } from '@shared/places/travel/travel';
import { useEffect, useRef, useState } from 'react';

interface Walk {
  road: Road | null;
  /** How much of the road lies behind the party. */
  share: number;
}

const isSameRoad = (a: Road | null, b: Road | null): boolean =>
  a?.departMin === b?.departMin &&
  a?.arriveMin === b?.arriveMin &&
  a?.path.length === b?.path.length;

/** Half of it going faster, half going slower. */
const eased = (t: number): number => (t < 0.5 ? 2 * t * t : 1 - (2 - 2 * t) ** 2 / 2);

/**
 * Where the party is drawn. When the clock moves, it walks along its road to where it is now, also the
 * last piece when it has just arrived.
 */
export function useWalk(party: PartyPlace): Walk & { at: Point } {
  const { x, y, road } = party;
  const shareNow = road ? pathFraction(road.path, [x, y]) : 1;
  const last = useRef<Walk>({ road, share: shareNow });
  const [walk, setWalk] = useState<Walk>(last.current);

  useEffect(() => {
    const before = last.current;
    const end = before.road?.path.at(-1);
    const hasArrived = !road && end && Math.hypot(end[0] - x, end[1] - y) < 0.01;
    const way = road ?? (hasArrived ? before.road : null);
    const show = (next: Walk) => {
      last.current = next;
      setWalk(next);
    };
    const there = { road, share: shareNow };
    const from = before.share;
    const change = shareNow - from;
    const duration = motionMs(Math.min(1600, 300 + Math.abs(change) * 2400));
    const isWalking = way && isSameRoad(way, before.road) && Math.abs(change) > 1e-6;
    if (!isWalking || duration === 0) return show(there);

    let frame = 0;
    const start = performance.now();
    const step = (now: number) => {
      const t = (now - start) / duration;
      if (t >= 1) return show(there);
      show({ road: way, share: from + change * eased(Math.max(0, t)) });
      frame = requestAnimationFrame(step);
    };
    frame = requestAnimationFrame(step);
    return () => cancelAnimationFrame(frame);
  }, [x, y, road, shareNow]);

  const at: Point = walk.road ? pointAlong(walk.road.path, walk.share).point : [x, y];
  return { ...walk, at };
}
