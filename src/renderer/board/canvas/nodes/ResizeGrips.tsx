import { act, useWindow } from '@renderer/store/useWindow';
import { NodeResizer, type OnResizeEnd, useReactFlowStoreApi } from '@xyflow/react';
import { useStore } from 'zustand';
import { isReadable } from '../paint/nearCards';
import type { BoardNode } from './boardNodes';

/** Grips are as large on the screen at any zoom: a thing lower or narrower than this they would cover. */
const LEAST_PX = 24;

interface ResizeGripsProps {
  of: Pick<BoardNode, 'id' | 'width' | 'height'>;
  minWidth: number;
  minHeight: number;
  keepsShape?: boolean;
}

/** The corners and edges by which a selected thing is made larger or smaller. */
export function ResizeGrips({ of, minWidth, minHeight, keepsShape = false }: ResizeGripsProps) {
  const { id: itemId, width = 0, height = 0 } = of;
  const isAlone = useWindow((s) => s.selection !== null);
  const { viewportStore } = useReactFlowStoreApi();
  // From afar many are selected to be carried, and a hand that takes up one must not stretch it.
  const canBeHeld = useStore(
    viewportStore,
    ({ transform: [, , zoom] }) =>
      isReadable(zoom) || (isAlone && Math.min(width, height) * zoom >= LEAST_PX),
  );
  if (!canBeHeld) return null;

  const save: OnResizeEnd = (_, { x, y, width: w, height: h }) => {
    if (![x, y, w, h].every(Number.isFinite)) return;
    void act('item:resize', { itemId, size: { w, h }, position: { x, y } });
  };
  return (
    <NodeResizer
      minWidth={minWidth}
      minHeight={minHeight}
      keepAspectRatio={keepsShape}
      handleClassName="grip"
      lineClassName="grip-edge"
      onResizeEnd={save}
    />
  );
}
