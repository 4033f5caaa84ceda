import { useWindow } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import { pointAlong } from '@shared/places/travel/road';
import { checkTimes } from '@shared/places/travel/way';
import { useEffect } from 'react';
import { onMap, useCamera } from '../view/useCamera';
import { checksShown, useRoadChecks } from './roadChecks';
import { useTravels } from './travels';
import { Midnights, Way } from './Way';

/** Room for the token beside the travel window. */
const TOKEN_PX = 50;

interface PendingWayProps {
  view: MapScreenView;
  from: Point;
  colour: string | undefined;
}

/** The way of the move that waits for its yes, with the checks on the road and the nights. */
export function PendingWay({ view, from, colour }: PendingWayProps) {
  const { id, path, to, group } = useTravels((s) => s.move)!;
  const { minutes, checks, pointedAt } = useRoadChecks();
  const now = useWindow((s) => s.info?.clockMin ?? 0);
  const camera = useCamera();
  const way = [from, ...(path ?? []), to];
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each move
  useEffect(() => {
    // The panel beside the map has made room by then.
    let back = () => {};
    const timer = setTimeout(() => {
      const window = document.querySelector('.trip');
      const covered = window ? camera.coveredAtRight(window) : 0;
      const { width } = camera.state.getState().frame;
      if (covered > 0 && width > 2 * covered) back = camera.glideTo(way, covered + TOKEN_PX);
    }, 50);
    return () => {
      clearTimeout(timer);
      back();
    };
  }, [id]);
  return (
    <>
      <Way map={view.map} path={way} colour={colour} />
      <i className="way-end is-start" style={onMap(from)} />
      {!group && minutes > 0 && <Midnights path={way} departMin={now} minutes={minutes} />}
      {!group &&
        checkTimes(minutes)
          .slice(0, checksShown(checks))
          .map((after, at) => (
            <span
              key={after}
              className="stage"
              title={checks[at]?.text ?? `Check ${at + 1}: not rolled yet`}
              data-rolled={!!checks[at] || undefined}
              data-pointed={pointedAt === at || undefined}
              style={onMap(pointAlong(way, after / minutes).point)}
              onPointerEnter={() => useRoadChecks.setState({ pointedAt: at })}
              onPointerLeave={() => useRoadChecks.setState({ pointedAt: null })}
            >
              {at + 1}
            </span>
          ))}
    </>
  );
}
