import { phoneLayout } from '@renderer/store/phoneLayout';
import { type NodeTypes, type OnMove, ReactFlow } from '@xyflow/react';
import { memo, useMemo } from 'react';
import { movedFromPlace } from './content/placed';
import { useDragging } from './handling/useDragging';
import { useNodeEvents } from './handling/useNodeEvents';
import { ZOOM } from './handling/useView';
import type { BoardNode } from './nodes/boardNodes';
import { CardNode } from './nodes/CardNode';
import { FrameNode } from './nodes/FrameNode';
import { NoteNode } from './nodes/NoteNode';
import { PictureNode } from './nodes/PictureNode';
import { RegionNode } from './nodes/RegionNode';
import { useCanvas, usePanelBeside } from './useCanvas';

const NODE_TYPES: NodeTypes = {
  card: CardNode,
  note: NoteNode,
  image: PictureNode,
  region: RegionNode,
  frame: FrameNode,
};
/** The strings are painted; see BoardPaint. */
const NO_EDGES: never[] = [];
/** The library is named under Setup › About. */
const NO_SIGNATURE = { hideAttribution: true };
const ADD_KEYS = ['Shift', 'Control', 'Meta'];

interface CardLayerProps {
  onMove: OnMove;
  onMoveEnd: OnMove;
}

/** The cards, which the graph library moves. While they are dragged, only this is drawn again. */
export const CardLayer = memo(function CardLayer(view: CardLayerProps) {
  const isLeftBehind = useCanvas((s) => s.leftBehind !== null);
  const allNodes = useCanvas((s) => s.leftBehind ?? s.nodes);
  const arrived = useCanvas((s) => s.arrived);
  const nodes = useMemo(
    () => allNodes.filter(({ id }) => arrived.has(id)).map(movedFromPlace),
    [allNodes, arrived],
  );
  const pansAtEdge = useCanvas((s) => s.pansAtEdge);
  const takesCards = usePanelBeside() === 'storylines';
  return (
    <ReactFlow<BoardNode>
      data-keeps-focus // cards come and go as the board is moved
      className={isLeftBehind ? 'is-left-behind' : undefined}
      nodes={nodes}
      edges={NO_EDGES}
      nodeTypes={NODE_TYPES}
      {...useDragging()}
      {...useNodeEvents()}
      {...view}
      minZoom={ZOOM.min}
      maxZoom={ZOOM.max}
      zoomOnDoubleClick={false}
      proOptions={NO_SIGNATURE}
      selectionKeyCode="Shift"
      multiSelectionKeyCode={ADD_KEYS}
      deleteKeyCode={null}
      nodesFocusable={false}
      // A finger moves the board, never a card.
      nodesDraggable={!phoneLayout}
      nodesConnectable={!phoneLayout}
      disableKeyboardA11y
      // Dragging a card to an act in the Story panel must not move the view away under it.
      autoPanOnNodeDrag={pansAtEdge && !takesCards}
    />
  );
});
