import { escapePutsBack } from '@renderer/kit/escapePutsBack';
import { assetUrl } from '@renderer/store/assetUrl';
import { isSpot } from '@shared/places/mapLabels';
import type { MapInfo } from '@shared/places/maps';
import { placeColour } from '@shared/places/places';
import type { Point, Polygon } from '@shared/places/polygon';
import { type CSSProperties, type PointerEvent, useMemo, useRef } from 'react';
import { linePoints } from '../view/OverPicture';
import { WorldNames } from '../worldMaker/WorldNames';
import type { Proposal } from './proposals';

interface FoundOnMapProps {
  map: MapInfo;
  proposals: readonly Proposal[];
  picked: number | null;
  onPick: (at: number | null) => void;
  onShape: (at: number, polygon: Polygon) => void;
}

const FEWEST_POINTS = 3;

/** The found regions over their map. The border of the one that is chosen can be dragged. */
export function FoundOnMap({ map, proposals, picked, onPick, onShape }: FoundOnMapProps) {
  const width = map.width ?? 1000;
  const height = map.height ?? 700;
  const svg = useRef<SVGSVGElement>(null);
  /** The corner that is being dragged. */
  const held = useRef<number | null>(null);
  const shown = proposals.flatMap((place, at) => (place.isTicked ? [{ ...place, at }] : []));
  const names = useMemo(() => proposals.filter(({ isTicked }) => isTicked), [proposals]);
  const chosen = picked === null ? undefined : proposals[picked];

  const pointAt = ({ clientX, clientY }: PointerEvent): Point => {
    const box = svg.current!.getBoundingClientRect();
    const held = (part: number, side: number) => Math.round(Math.min(1, Math.max(0, part)) * side);
    return [
      held((clientX - box.left) / box.width, width),
      held((clientY - box.top) / box.height, height),
    ];
  };
  const hold = (event: PointerEvent, at: number) => {
    event.stopPropagation();
    if (event.button !== 0) return;
    held.current = at;
    svg.current!.setPointerCapture(event.pointerId);
    const before = chosen!.polygon;
    escapePutsBack(event, () => {
      held.current = null;
      onShape(picked!, before);
    });
  };
  const drag = (event: PointerEvent) => {
    if (held.current === null || !chosen) return;
    onShape(picked!, chosen.polygon.with(held.current, pointAt(event)));
  };
  const remove = (at: number) => {
    if (chosen!.polygon.length > FEWEST_POINTS) onShape(picked!, chosen!.polygon.toSpliced(at, 1));
  };
  return (
    <div className="found-map" style={{ '--ratio': width / height } as CSSProperties}>
      <img src={assetUrl(map.url)} alt={map.name} draggable={false} />
      <svg
        ref={svg}
        viewBox={`0 0 ${width} ${height}`}
        aria-hidden="true"
        onPointerDown={() => onPick(null)}
        onPointerMove={drag}
        onPointerUp={() => {
          held.current = null;
        }}
        onLostPointerCapture={() => {
          held.current = null;
        }}
      >
        {shown.map(({ at, kind, biome, polygon }) => (
          <polygon
            key={at}
            className={isSpot({ kind }) ? 'seen is-spot' : 'seen'}
            data-picked={at === picked || undefined}
            style={
              { '--sc': placeColour({ colour: null, kind, biome }) ?? '#6b5a3a' } as CSSProperties
            }
            points={linePoints(polygon)}
            onPointerDown={(event) => {
              event.stopPropagation();
              onPick(at);
            }}
          />
        ))}
        {chosen && (
          <Grips
            polygon={chosen.polygon}
            unit={width / 1000}
            onHold={hold}
            onAdd={(event, after, point) => {
              onShape(picked!, chosen.polygon.toSpliced(after + 1, 0, point));
              hold(event, after + 1);
            }}
            onRemove={remove}
          />
        )}
      </svg>
      <WorldNames places={names} width={width} height={height} />
    </div>
  );
}

interface GripsProps {
  polygon: Polygon;
  unit: number;
  onHold: (event: PointerEvent, at: number) => void;
  onAdd: (event: PointerEvent, after: number, point: Point) => void;
  onRemove: (at: number) => void;
}

function Grips({ polygon, unit, onHold, onAdd, onRemove }: GripsProps) {
  const middles = polygon.map(([x, y], at): Point => {
    const [nextX, nextY] = polygon[(at + 1) % polygon.length]!;
    return [Math.round((x + nextX) / 2), Math.round((y + nextY) / 2)];
  });
  return (
    <>
      {middles.map((point, at) => (
        <circle
          // biome-ignore lint/suspicious/noArrayIndexKey: corners are told apart by their place
          key={at}
          className="mid"
          cx={point[0]}
          cy={point[1]}
          r={4 * unit}
          onPointerDown={(event) => onAdd(event, at, point)}
        >
          <title>Click to add a corner</title>
        </circle>
      ))}
      {polygon.map(([x, y], at) => (
        // biome-ignore lint/a11y/noStaticElementInteractions: the whole drawing is for the pointer
        <circle
          // biome-ignore lint/suspicious/noArrayIndexKey: corners are told apart by their place
          key={at}
          className="grip-dot"
          cx={x}
          cy={y}
          r={7 * unit}
          onPointerDown={(event) => onHold(event, at)}
          onContextMenu={(event) => {
            event.preventDefault();
            onRemove(at);
          }}
        >
          <title>Drag to move; right-click to remove</title>
        </circle>
      ))}
    </>
  );
}
