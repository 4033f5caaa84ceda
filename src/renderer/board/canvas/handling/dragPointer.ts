import { useWindow } from '@renderer/store/useWindow';
import type { CanvasStore } from '../useCanvas';

/** Within this many window pixels of the canvas's edge, a dragged card moves the view along. */
const EDGE_PX = 40;

type Point = Pick<MouseEvent, 'clientX' | 'clientY'>;

/** The act of the Story panel under the pointer: it takes the card that is dropped on it. */
export function actUnder({ clientX, clientY }: Point): HTMLElement | null {
  const element = document.elementFromPoint(clientX, clientY);
  return element?.closest<HTMLElement>('[data-act-drop]') ?? null;
}

/** Whether a card that is let go there has missed the acts: it would lie unseen under their panel. */
export function isBesideActs({ clientX, clientY }: Point): boolean {
  const isOverPanel = document.elementFromPoint(clientX, clientY)?.closest('.side') != null;
  return isOverPanel && useWindow.getState().panel === 'storylines';
}

/**
 * Follows the pointer while something is dragged. An act that would take the card lights up. And a
 * card that was taken up near the edge doesn't move the view before it has left the edge.
 */
export function followDragPointer(canvas: CanvasStore): void {
  let lit: HTMLElement | null = null;
  const light = (act: HTMLElement | null) => {
    if (act === lit) return;
    lit?.removeAttribute('data-takes-card');
    act?.setAttribute('data-takes-card', '');
    lit = act;
  };
  const onMove = (event: PointerEvent) => {
    light(actUnder(event));
    if (!canvas.getState().pansAtEdge && isAwayFromEdge(event)) {
      canvas.setState({ pansAtEdge: true });
    }
  };
  const onRelease = () => {
    light(null);
    window.removeEventListener('pointermove', onMove);
  };
  canvas.setState({ pansAtEdge: false });
  window.addEventListener('pointermove', onMove);
  window.addEventListener('pointerup', onRelease, { once: true });
}

function isAwayFromEdge({ clientX: x, clientY: y }: Point): boolean {
  const home = document.elementFromPoint(x, y)?.closest('.canvas')?.getBoundingClientRect();
  if (!home) return false;
  return Math.min(x - home.left, home.right - x, y - home.top, home.bottom - y) > EDGE_PX;
}
