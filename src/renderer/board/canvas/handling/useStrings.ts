import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { useReactFlow } from '@xyflow/react';
import { useEffect } from 'react';
import { editLink } from '../../links/editLink';
import { useCanvasStore } from '../useCanvas';
import { drawWhilePressed, finishLinking, type Linking, nodeAt } from './linking';
import { openMenuOn } from './openMenuOn';
import { addToSelection } from './selecting';

/** How near the pointer has to be to a string, or to the knot at its end, in window pixels. */
const STRING_PX = 8;
const KNOT_PX = 10;
const DOUBLE_CLICK_MS = 600;

/**
 * The strings are painted, so the page knows nothing of them. This gives them what the cards have:
 * they light up under the pointer, can be clicked and right-clicked, and their ends tied to another
 * card. New ones are pulled from the pins of the cards.
 */
export function useStrings(home: HTMLElement | null): void {
  const canvas = useCanvasStore();
  const { getZoom } = useReactFlow();

  useEffect(() => {
    if (!home) return;
    const stringAt = (event: MouseEvent) => {
      const { boardPoint, hanging } = canvas.getState();
      return isOnFelt(event.target) && useBoardPrefs.getState().layer === 'cards'
        ? hanging.at(boardPoint(event), STRING_PX / getZoom())
        : undefined;
    };
    const looseEndAt = (event: MouseEvent): Linking | null => {
      const found = stringAt(event);
      if (!found) return null;
      const { string, hang } = found;
      const { x, y } = canvas.getState().boardPoint(event);
      const isNear = (knotX: number, knotY: number) =>
        Math.hypot(knotX - x, knotY - y) <= KNOT_PX / getZoom();
      const moved = { linkId: string.id };
      if (isNear(hang.ax, hang.ay))
        return { fromNodeId: string.to, moves: { ...moved, end: 'sourceId' } };
      if (isNear(hang.bx, hang.by))
        return { fromNodeId: string.from, moves: { ...moved, end: 'targetId' } };
      return null;
    };
    const hover = (id: string | null) => {
      home.toggleAttribute('data-on-string', id !== null);
      if (id !== canvas.getState().hoveredString) canvas.setState({ hoveredString: id });
    };

    const onPointerMove = (event: PointerEvent) => {
      if (event.buttons === 0) hover(stringAt(event)?.string.id ?? null);
    };
    const onPointerLeave = () => hover(null);
    const onMouseDown = (event: MouseEvent) => {
      if (event.button !== 0 || event.ctrlKey || event.metaKey) return;
      const pinned = pinnedNode(event.target as Element);
      const linking = pinned ? { fromNodeId: pinned } : looseEndAt(event);
      if (!linking) return;
      event.stopPropagation(); // neither the card nor the view moves
      drawWhilePressed(canvas, linking, event);
    };
    /** A finger on a pin would move the card or the view. */
    const onTouchStart = (event: TouchEvent) => {
      const pinned = event.touches.length === 1 && pinnedNode(event.target as Element);
      if (!pinned) return;
      event.preventDefault();
      event.stopPropagation();
      drawWhilePressed(canvas, { fromNodeId: pinned }, event.touches[0]!);
    };
    let lastTiedMs = Number.NEGATIVE_INFINITY;
    const onClick = (event: MouseEvent) => {
      const { linking, nodes } = canvas.getState();
      const string = linking ? undefined : stringAt(event)?.string;
      if (!linking && !string) return;
      event.stopPropagation();
      if (linking) {
        lastTiedMs = event.timeStamp;
        return finishLinking(canvas, nodeAt(event, nodes));
      }
      const isAdded = event.shiftKey || event.ctrlKey || event.metaKey;
      addToSelection(canvas, string!.id, isAdded);
      if (!isAdded) editLink(string!.id);
    };
    /** Who ties a link to a card by a double click doesn't want its sheet. */
    const onDoubleClick = (event: MouseEvent) => {
      if (event.timeStamp - lastTiedMs < DOUBLE_CLICK_MS) event.stopPropagation();
    };
    const onKeyDown = ({ key }: KeyboardEvent) => {
      if (key === 'Escape' && canvas.getState().linking) canvas.setState({ linking: null });
    };
    const onContextMenu = (event: MouseEvent) => {
      const found = stringAt(event);
      if (!found) return;
      event.stopPropagation();
      openMenuOn(canvas, event, { on: 'link', linkId: found.string.id });
    };

    home.addEventListener('pointermove', onPointerMove);
    home.addEventListener('pointerleave', onPointerLeave);
    home.addEventListener('mousedown', onMouseDown, true);
    home.addEventListener('touchstart', onTouchStart, { capture: true, passive: false });
    home.addEventListener('click', onClick, true);
    home.addEventListener('dblclick', onDoubleClick, true);
    home.addEventListener('contextmenu', onContextMenu, true);
    document.addEventListener('keydown', onKeyDown);
    return () => {
      home.removeEventListener('pointermove', onPointerMove);
      home.removeEventListener('pointerleave', onPointerLeave);
      home.removeEventListener('mousedown', onMouseDown, true);
      home.removeEventListener('touchstart', onTouchStart, true);
      home.removeEventListener('click', onClick, true);
      home.removeEventListener('dblclick', onDoubleClick, true);
      home.removeEventListener('contextmenu', onContextMenu, true);
      document.removeEventListener('keydown', onKeyDown);
    };
  }, [home, canvas, getZoom]);
}

/** Whether the pointer is on no card: a frame is empty felt between its cards. */
function isOnFelt(target: EventTarget | null): boolean {
  return (
    target instanceof Element &&
    target.matches('.react-flow__pane, .react-flow__node-frame, .frame-grip')
  );
}

function pinnedNode(target: Element): string | undefined {
  return target.closest('.pin')?.closest<HTMLElement>('.react-flow__node')?.dataset.id;
}
