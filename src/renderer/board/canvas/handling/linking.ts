import { act, useWindow } from '@renderer/store/useWindow';
import { type BoardNode, cardOf } from '../nodes/boardNodes';
import type { CanvasStore } from '../useCanvas';

/** A link that is being drawn: it hangs on a node, and its other end follows the pointer. */
export interface Linking {
  fromNodeId: string;
  /** Set when the loose end belongs to a link that is there already. */
  moves?: { linkId: string; end: 'sourceId' | 'targetId' };
}

/** A press becomes a drag when the pointer has gone this far, in window pixels. */
const DRAG_PX = 4;

/** Draws a link from a pressed pin or knot until the button, or the finger, is let go. */
export function drawWhilePressed(
  canvas: CanvasStore,
  linking: Linking,
  start: Pick<MouseEvent, 'clientX' | 'clientY'>,
): void {
  const onMove = (event: PointerEvent) => {
    const way = Math.hypot(event.clientX - start.clientX, event.clientY - start.clientY);
    if (way > DRAG_PX && !canvas.getState().linking) canvas.setState({ linking });
  };
  const onRelease = (event: PointerEvent) => {
    window.removeEventListener('pointermove', onMove);
    if (!canvas.getState().linking) return;
    finishLinking(canvas, nodeAt(event, canvas.getState().nodes));
    // The click that follows would select what the link was tied to.
    const swallow = (click: Event) => click.stopPropagation();
    window.addEventListener('click', swallow, { capture: true, once: true });
    setTimeout(() => window.removeEventListener('click', swallow, { capture: true }));
  };
  window.addEventListener('pointermove', onMove);
  window.addEventListener('pointerup', onRelease, { once: true });
}

/** Ties the loose end to a card. Anything else lets it go. */
export function finishLinking(canvas: CanvasStore, target: BoardNode | null): void {
  const { linking, nodes } = canvas.getState();
  canvas.setState({ linking: null });
  const from = nodes.find(({ id }) => id === linking?.fromNodeId);
  const source = from && cardOf(from);
  const card = target && cardOf(target);
  if (!source || !card || source.id === card.id) return;

  const { view, openLink } = useWindow.getState();
  if (linking?.moves) {
    const { linkId, end } = linking.moves;
    void act('relationship:update', { id: linkId, patch: { [end]: card.id } });
    return;
  }
  openLink({
    kind: 'connection',
    boardId: view!.board.id,
    start: [{ sourceId: source.id, targetId: card.id, type: 'KNOWS' }],
  });
}

/** The node under a point of the window. */
export function nodeAt({ clientX, clientY }: MouseEvent, nodes: BoardNode[]): BoardNode | null {
  const element = document.elementFromPoint(clientX, clientY);
  const id = element?.closest<HTMLElement>('.react-flow__node')?.dataset.id;
  return nodes.find((node) => node.id === id) ?? null;
}
