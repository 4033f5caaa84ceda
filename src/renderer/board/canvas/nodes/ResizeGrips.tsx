import { useBoard } from '@renderer/store/useBoard';
import { NodeResizer, type OnResizeEnd } from '@xyflow/react';

interface ResizeGripsProps {
  itemId: string;
  minWidth: number;
  minHeight: number;
  keepsShape?: boolean;
}

/** The corners and edges by which a selected thing is made larger or smaller. */
export function ResizeGrips({ itemId, minWidth, minHeight, keepsShape = false }: ResizeGripsProps) {
  const save: OnResizeEnd = (_, { x, y, width: w, height: h }) => {
    if (![x, y, w, h].every(Number.isFinite)) return;
    void useBoard.getState().act('item:resize', { itemId, size: { w, h }, position: { x, y } });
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
