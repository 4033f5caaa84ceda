import { Button } from '@renderer/kit';
import { isUndo } from '@renderer/kit/isUndo';
import { useUnits } from '@renderer/store/useWindow';
import { distanceWords } from '@shared/basics/units';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { MapInfo } from '@shared/places/maps';
import type { Point } from '@shared/places/polygon';
import { pathKm } from '@shared/places/travel/road';
import { type KeyboardEvent, type MouseEvent, useEffect, useRef } from 'react';
import { type StoreApi, useStore } from 'zustand';
import { linePoints, OverPicture } from '../view/OverPicture';
import { onMap, useCamera } from '../view/useCamera';
import { type PathDraft, pathDraft } from './pathDraft';
import { useTravels } from './travels';
import { useTokenDrag } from './useTokenDrag';

interface PathDrawingProps {
  map: MapInfo;
  /** The party, where the way begins. */
  start: Point;
  pointer: StoreApi<{ at: Point | null }>;
}

/** The way as far as it is drawn. */
export function PathDrawing({ map, start, pointer }: PathDrawingProps) {
  const draft = useTravels((s) => s.draft);
  const hover = useStore(pointer, (s) => s.at);
  const camera = useCamera();
  useEffect(() => camera.focus(), [camera]);
  if (!draft) return null;
  const way = [start, ...draft.points];
  const last = way.at(-1)!;
  return (
    <>
      <OverPicture map={map}>
        <g className="map-way">
          <polyline className="edge" points={linePoints(way)} />
          <polyline points={linePoints(way)} />
          {!draft.isDrawn && hover && (
            <polyline className="ahead" points={linePoints([last, hover])} />
          )}
        </g>
      </OverPicture>
      {draft.isDrawn && <Segments way={way} map={map} />}
      {draft.points.map((point, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: points are told apart by their place
        <PathPoint key={at} at={at} point={point} draft={draft} />
      ))}
    </>
  );
}

/** A press on a line of the way puts a new point there, which follows the hand. */
function Segments({ way, map }: { way: Point[]; map: MapInfo }) {
  const camera = useCamera();
  const held = useRef<number | null>(null);
  const letGo = () => {
    held.current = null;
    pathDraft.letGo();
  };
  return (
    <OverPicture map={map}>
      {way.slice(1).map((to, at) => (
        <polyline
          // biome-ignore lint/suspicious/noArrayIndexKey: lines are told apart by their place
          key={at}
          className="way-grip"
          points={linePoints([way[at]!, to])}
          onPointerDown={(event) => {
            event.stopPropagation();
            if (event.button !== 0) return;
            event.currentTarget.setPointerCapture(event.pointerId);
            pathDraft.insert(at, camera.toImage(event.clientX, event.clientY));
            held.current = at;
          }}
          onPointerMove={({ clientX, clientY }) => {
            if (held.current !== null)
              pathDraft.move(held.current, camera.toImage(clientX, clientY));
          }}
          onPointerUp={letGo}
          onPointerCancel={letGo}
        >
          <title>Click to add a point</title>
        </polyline>
      ))}
    </OverPicture>
  );
}

function PathPoint({ at, point, draft }: { at: number; point: Point; draft: PathDraft }) {
  const move = (to: Point) => pathDraft.move(at, to);
  const put = (to: Point) => {
    move(to);
    pathDraft.letGo();
  };
  const { handlers } = useTokenDrag(put, move);
  const isLast = at === draft.points.length - 1;
  const remove = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    pathDraft.remove(at);
  };
  return (
    <span
      className={isLast ? 'way-point is-last' : 'way-point'}
      title={
        draft.isDrawn
          ? `${isLast ? 'Where the party goes. ' : ''}Drag to move, right-click to remove`
          : undefined
      }
      data-fixed={!draft.isDrawn || undefined}
      style={onMap(point)}
      {...(draft.isDrawn && { ...handlers, onContextMenu: remove })}
    />
  );
}

interface PathBarProps {
  view: MapScreenView;
  onEnd: () => void;
  /** It was cancelled, and is taken up again. */
  onGoOn: () => void;
}

/** What is being drawn, with its length. */
export function PathBar({ view, onEnd, onGoOn }: PathBarProps) {
  const draft = useTravels((s) => s.draft);
  const units = useUnits();
  const { map, party } = view;
  if (!draft || !party) return null;
  const isEmpty = draft.points.length === 0;
  const km = isEmpty ? null : pathKm([[party.x, party.y], ...draft.points], map);
  const length = km === null ? null : distanceWords(km, units);
  return (
    <fieldset className="map-bar way-bar on-table" aria-label="Draw path">
      <div className="map-bar-row">
        <b>Draw path</b>
        <span className="hint">
          {draft.isDrawn
            ? 'Drag a point to move it, click a line to add one, right-click a point to remove it.'
            : 'Click to add points. Right-click to finish.'}
        </span>
        <span className="gap" />
        {length && (
          <b>
            {length.n} {length.unit}
          </b>
        )}
        {!draft.isDrawn && (
          <Button disabled={isEmpty} onClick={pathDraft.undo}>
            Undo point
          </Button>
        )}
        <Button
          onClick={() => {
            pathDraft.cancel(onGoOn);
            onEnd();
          }}
        >
          Cancel
        </Button>
        <Button look="main" disabled={isEmpty} onClick={() => void takePath(view, onEnd)}>
          Use path
        </Button>
      </div>
    </fieldset>
  );
}

async function takePath(view: MapScreenView, onEnd: () => void): Promise<void> {
  if (await pathDraft.use(view)) onEnd();
}

/** The keys of the map while a way is drawn. */
export function pathKeys(event: KeyboardEvent, { view, onEnd, onGoOn }: PathBarProps): boolean {
  const { key } = event;
  if (key === 'Enter') void takePath(view, onEnd);
  else if (key === 'Escape') {
    pathDraft.cancel(onGoOn);
    onEnd();
  } else if (key === 'Backspace' || isUndo(event)) pathDraft.undo();
  else return false;
  return true;
}
