import { Icon } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { formatDay } from '@shared/calendar/dates';
import type { MapInfo } from '@shared/places/maps';
import type { Point } from '@shared/places/polygon';
import { pointAlong, walkedShare } from '@shared/places/travel/road';
import type { RestOnRoad } from '@shared/places/travel/travel';
import { midnights } from '@shared/places/travel/way';
import { Moon } from 'lucide-react';
import type { CSSProperties } from 'react';
import { linePoints, OverPicture } from '../view/OverPicture';
import { onMap } from '../view/useCamera';

interface WayProps {
  map: Pick<MapInfo, 'width' | 'height'>;
  path: readonly Point[];
  /** How much of it lies behind: that part is solid. */
  share?: number;
  colour?: string;
}

/** A way over a map. Among the labels it lies over the picture, and its lines keep their width. */
export function Way({ map, path, share = 0, colour }: WayProps) {
  if (path.length < 2) return null;
  const { point, next } = pointAlong(path, share);
  return (
    <OverPicture map={map}>
      <g className="map-way" style={colour ? ({ '--party': colour } as CSSProperties) : undefined}>
        <polyline className="edge" points={linePoints(path)} />
        <polyline className="ahead" points={linePoints([point, ...path.slice(next)])} />
        {share > 0 && <polyline points={linePoints([...path.slice(0, next), point])} />}
      </g>
    </OverPicture>
  );
}

interface MidnightsProps {
  path: readonly Point[];
  departMin: number;
  /** With the rests. */
  minutes: number;
  rests?: readonly RestOnRoad[];
}

/** Where a new day begins on the way. */
export function midnightsOn({ path, departMin, minutes, rests = [] }: MidnightsProps) {
  const road = { departMin, arriveMin: departMin + minutes, rests };
  return midnights(departMin, minutes).map(({ day, after }) => ({
    day,
    point: pointAlong(path, walkedShare(road, departMin + after)).point,
  }));
}

export function Midnights(props: MidnightsProps) {
  const def = useWindow((s) => s.calendar?.def);
  return midnightsOn(props).map(({ day, point }) => (
    <span key={day} className="midnight" style={onMap(point)}>
      <b>
        <Icon icon={Moon} size={12} />
        {def ? formatDay(def, day, false) : `Day ${day + 1}`}
      </b>
    </span>
  ));
}
