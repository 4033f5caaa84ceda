import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { act, say, useWindow } from '@renderer/store/useWindow';
import {
  type NodeChangeset,
  type ReactFlowInstance,
  type ReactFlowStoreApi,
  useReactFlow,
  useReactFlowStoreApi,
} from '@xyflow/react';
import { useState } from 'react';
import { boxesOf, fitFrames } from '../content/frames';
import { putBack } from '../content/placed';
import type { BoardNode } from '../nodes/boardNodes';
import { isReadable } from '../paint/nearCards';
import { type CanvasStore, useCanvasStore } from '../useCanvas';
import { type Drag, whileDragged } from './drag';
import { actUnder, followDragPointer, isBesideActs } from './dragPointer';
import { movesAfter } from './drop';
import { holdPlaces } from './heldPlaces';
import { askRelocations, placeAt } from './relocations';

/**
 * Moves things on the canvas with the hand, and tells the core when they are let go. The handlers stay
 * the same for the life of the canvas: a new one would have every card drawn again.
 */
export function useDragging() {
  const canvas = useCanvasStore();
  const flow = useReactFlow<BoardNode>();
  const flowStore = useReactFlowStoreApi<BoardNode>();
  const [handlers] = useState(() => makeHandlers(canvas, flow, flowStore));
  return handlers;
}

const NO_STRINGS: ReadonlySet<string> = new Set();

function makeHandlers(
  canvas: CanvasStore,
  flow: ReactFlowInstance<BoardNode>,
  flowStore: ReactFlowStoreApi<BoardNode>,
) {
  let drag: Drag | null = null;

  const onNodesChange = (changes: NodeChangeset<BoardNode>) =>
    canvas.setState(({ nodes: before, tree, selectedStrings, leftBehind }) => {
      const nodes = changes.applyTo(before);
      const moves = changes.getByType('position');
      if (drag && moves.length > 0) {
        const isCarried = moves.some(({ dragging }) => dragging) && drag.isFromAfar;
        return {
          nodes: whileDragged(
            nodes,
            moves.map(({ id }) => id),
            drag,
          ),
          leftBehind: isCarried ? (leftBehind ?? before) : null,
        };
      }
      if (changes.getByType('dimensions').length > 0) return { nodes: fitFrames(nodes, tree) };
      const isAlone = !flowStore.optionsStore.getState().multiSelectionActive;
      const isSelected = changes.getByType('select').some(({ selected }) => selected);
      return { nodes, selectedStrings: isSelected && isAlone ? NO_STRINGS : selectedStrings };
    });

  const onNodeDragStart = (_event: unknown, _main: BoardNode, dragged: BoardNode[]) => {
    followDragPointer(canvas);
    const { nodes, tree } = canvas.getState();
    const zoom = flow.getZoom();
    drag = {
      startBoxes: boxesOf(nodes),
      tree,
      zoom,
      isFromAfar: !isReadable(zoom) && dragged.every(({ type }) => type !== 'image'),
      snaps: useBoardPrefs.getState().cardSnap,
    };
  };

  const onNodeDragStop = async (
    event: MouseEvent | TouchEvent,
    main: BoardNode,
    dragged: BoardNode[],
  ) => {
    const { startBoxes, tree } = drag!;
    drag = null;
    const { nodes, boardPoint, maps, mapViews } = canvas.getState();
    const { view } = useWindow.getState();
    const pointer = 'clientX' in event ? event : null;
    const actId = pointer && main.type === 'card' && actUnder(pointer)?.dataset.actDrop;
    if (actId) {
      putAllBack();
      await act('act:mark', { entityId: main.data.entity.id, actId, on: true });
      return;
    }
    if (pointer && isBesideActs(pointer)) {
      putAllBack();
      return;
    }

    const point = pointer && boardPoint(pointer);
    const { moves, newHomes } = movesAfter({
      nodes,
      view: view!,
      tree,
      startBoxes,
      draggedIds: dragged.map(({ id }) => id),
      mainId: main.id,
      point: main.type === 'frame' ? null : point,
      placeAt: (at) => placeAt(at, { view: view!, maps, mapViews }),
    });
    if (moves.length === 0) return;
    const letGo = holdPlaces(canvas, moves);
    const relocate = await askRelocations(newHomes, point, { view: view!, tree, maps, mapViews });
    const arrivals = await act('items:move', { moves, relocate });
    letGo();
    if (arrivals?.length) say(arrivals.join(' '));
  };

  const putAllBack = () =>
    canvas.setState(({ nodes, tree }) => ({ nodes: fitFrames(nodes.map(putBack), tree) }));

  return { onNodesChange, onNodeDragStart, onNodeDragStop };
}
