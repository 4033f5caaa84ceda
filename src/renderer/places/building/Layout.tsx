import { openBattleMap } from '@renderer/battleMaps/openBattleMap';
import { SketchDrawing } from '@renderer/battleMaps/sketch/SketchDrawing';
import { SketchEditor } from '@renderer/battleMaps/sketch/SketchEditor';
import { BUILDING_SKETCH_TOOLS } from '@renderer/battleMaps/sketch/tools';
import { Button } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { replaceById } from '@shared/basics/replaceById';
import {
  emptySketch,
  isBlankSketch,
  isRoomLabel,
  readSketch,
  roomAround,
  type Sketch,
} from '@shared/places/sketch';
import { type PointerEvent, useMemo } from 'react';
import { useAtHand, useBuilding, useBuildingList, withoutRemoved } from './openBuilding';

const useLayout = () => {
  const { layout } = useBuilding().floor;
  return useMemo(() => readSketch(layout), [layout]);
};

/** The floor as a small plan: who points at a room finds it in the table. */
export function SmallLayout({ onDraw }: { onDraw: () => void }) {
  const { card, floor } = useBuilding();
  const layout = useLayout();
  const room = useAtHand((now) => now.room);
  const light = useRoomLight(layout);
  // One that has gone to History can't be shown.
  const maps = useAnswer('desk:view')?.maps ?? [];
  const map = findById(maps, floor.mapId ?? '');
  const openMap = async () => {
    const { goTo } = useWindow.getState();
    const opened = await act('map:setActive', { mapId: map!.id });
    if (opened !== undefined) await goTo('map');
  };
  return (
    <section aria-label="Layout">
      <header className="floor-map">
        <h2 className="section">Layout</h2>
        {map && (
          <Button look="link" onClick={() => void openMap()}>
            Open the floor map
          </Button>
        )}
        <Button
          look="link"
          title="An AI draws a battle map of this floor"
          onClick={() => openBattleMap({ kind: 'floor', id: card.id, floorId: floor.id })}
        >
          {map ? 'Draw anew…' : '✦ Draw floor map…'}
        </Button>
      </header>
      <button
        type="button"
        className="small-plan"
        title={`Draw the layout of ${floor.name}`}
        onClick={onDraw}
        onPointerMove={light}
        onPointerLeave={light}
      >
        <SketchDrawing
          sketch={layout ?? emptySketch()}
          label={`Layout of ${floor.name}`}
          highlight={room}
        />
        {isBlankSketch(layout) && <span>Draw this floor</span>}
      </button>
    </section>
  );
}

/** Points at the room of the plan that is under the pointer; with another event, at none. */
function useRoomLight(layout: Sketch | null) {
  const { building, atHand } = useBuilding();
  const areas = useMemo(
    () => layout?.labels.map(({ x, y, t }) => ({ t, area: roomAround(layout, x, y) })) ?? [],
    [layout],
  );
  return ({ type, currentTarget, clientX, clientY }: PointerEvent) => {
    const plan = currentTarget.querySelector('svg')!.getBoundingClientRect();
    const { cols, rows } = layout ?? emptySketch();
    const x = Math.floor(((clientX - plan.left) / plan.width) * cols);
    const y = Math.floor(((clientY - plan.top) / plan.height) * rows);
    const here = type === 'pointermove' ? areas.filter(({ area }) => area?.has(y * cols + x)) : [];
    const room = withoutRemoved(building.rooms).find(({ no }) =>
      here.some(({ t }) => isRoomLabel(t, no)),
    );
    atHand.setState({ room: room?.no ?? null });
  };
}

/** The floor as large as fits, to draw on. */
export function LargeLayout() {
  const { floor } = useBuilding();
  const { changeList } = useBuildingList('floors');
  const room = useAtHand((now) => now.room);
  return (
    <SketchEditor
      key={floor.id}
      sketch={useLayout()}
      tools={BUILDING_SKETCH_TOOLS}
      label={`Layout of ${floor.name}`}
      highlight={room}
      onChange={(change) =>
        changeList((newest) => {
          const layout = readSketch(findById(newest, floor.id)?.layout);
          return replaceById(newest, floor.id, { layout: change(layout) });
        })
      }
    />
  );
}
