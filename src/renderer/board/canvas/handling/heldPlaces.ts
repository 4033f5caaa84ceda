import type { Move } from '@shared/board/boardItemRequests';
import type { CanvasStore } from '../useCanvas';

/**
 * Until the core has answered, moved things stay where they are. The answer lets them go: to where the
 * core has put them, or back after a refusal.
 */
export function holdPlaces(canvas: CanvasStore, moves: readonly Move[]): () => void {
  const mine = new Map(moves.map(({ itemId, x, y }) => [itemId, { x, y }]));
  canvas.setState(({ held }) => ({ held: new Map([...held, ...mine]) }));
  return () =>
    canvas.setState(({ held }) => ({
      held: new Map([...held].filter(([id, at]) => mine.get(id) !== at)),
    }));
}
