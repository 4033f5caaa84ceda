import { phoneLayout } from '@renderer/store/phoneLayout';
import { usePhoneSheet } from '@renderer/store/phoneSheet';
import { isBuilt } from '@renderer/store/screens';
import { useWindow } from '@renderer/store/useWindow';
import type { NodeMouseHandler, ReactFlowProps } from '@xyflow/react';
import { type MouseEvent as ReactMouseEvent, useState } from 'react';
import { menuTargetOf } from '../menuTarget';
import { type BoardNode, cardOf } from '../nodes/boardNodes';
import { type CanvasStore, useCanvasStore } from '../useCanvas';
import { openMenuOn } from './openMenuOn';
import { clearSelection } from './selecting';

const SHEET_RISEN_MS = 250;

/**
 * What clicks on the canvas do. The handlers stay the same for the life of the canvas: a new one
 * would have every card drawn again.
 */
export function useNodeEvents() {
  const canvas = useCanvasStore();
  const [events] = useState(() => nodeEvents(canvas));
  return events;
}

function nodeEvents(canvas: CanvasStore) {
  const onNodeClick: NodeMouseHandler<BoardNode> = (_, node) => {
    if (node.type === 'frame') clearSelection(canvas);
    const card = phoneLayout && cardOf(node);
    if (!card) return;
    usePhoneSheet.getState().open(card.id, 'board', 'half');
    // The canvas ends where the sheet begins: once it does, the card comes into what is left of it.
    setTimeout(() => useWindow.setState({ focusEntityId: card.id }), SHEET_RISEN_MS);
  };
  const onNodeDoubleClick: NodeMouseHandler<BoardNode> = (_, node) => {
    const card = cardOf(node);
    if (card && isBuilt('sheet')) void useWindow.getState().openSheet(card.id);
  };
  const onNodeContextMenu: NodeMouseHandler<BoardNode> = (event, node) =>
    openMenuOn(canvas, event, menuTargetOf(node, canvas.getState().nodes));
  const onPaneContextMenu = (event: MouseEvent | ReactMouseEvent) =>
    openMenuOn(canvas, event, { on: 'canvas', point: canvas.getState().boardPoint(event) });
  const onPaneClick = () => clearSelection(canvas);
  const onSelectionStart = () => {
    clearSelection(canvas);
    // The press doesn't take the focus from a field by itself, and Delete is meant for the cards.
    (document.activeElement as HTMLElement | null)?.blur();
  };
  return {
    onNodeClick,
    onNodeDoubleClick,
    onNodeContextMenu,
    onPaneClick,
    onSelectionStart,
    onPaneContextMenu,
  } satisfies ReactFlowProps<BoardNode>;
}
