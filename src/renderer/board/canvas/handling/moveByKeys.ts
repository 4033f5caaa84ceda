import { act, say, useWindow } from '@renderer/store/useWindow';
import type { Move } from '@shared/board/boardItemRequests';
import { itemOf } from '../nodes/boardNodes';
import type { CanvasStore } from '../useCanvas';
import { holdPlaces } from './heldPlaces';

/** How far one press of a key goes, in board units. */
const STEP = 20;
/** However often the key was pressed, it is one step in History: sent when the hand has rested so long. */
const SEND_AFTER_MS = 500;

/** Moves what is selected with the keys, and with each building what lies in it. */
export class KeyMoves {
  private moves: Move[] = [];
  private letGo = () => {};
  private timer = 0;

  constructor(private readonly canvas: CanvasStore) {}

  move(way: { x: number; y: number }): void {
    const before = new Map(this.moves.map((move) => [move.itemId, move]));
    const moving = this.selected();
    if (moving.length === 0) return;
    if (this.moves.length > 0 && moving.some((id) => !before.has(id))) this.send();
    const stored = new Map(useWindow.getState().view!.items.map((item) => [item.id, item]));
    const { held } = this.canvas.getState();
    this.moves = moving.flatMap((itemId) => {
      const from = before.get(itemId) ?? held.get(itemId) ?? stored.get(itemId);
      return from ? { itemId, x: from.x + way.x * STEP, y: from.y + way.y * STEP } : [];
    });
    const letGo = this.letGo;
    this.letGo = holdPlaces(this.canvas, this.moves);
    letGo();
    clearTimeout(this.timer);
    this.timer = window.setTimeout(() => this.send(), SEND_AFTER_MS);
  }

  /** To be called before anything else is done. */
  async send(): Promise<void> {
    const { moves, letGo } = this;
    if (moves.length === 0) return;
    clearTimeout(this.timer);
    this.moves = [];
    this.letGo = () => {};
    const arrivals = await act('items:move', { moves, relocate: [] });
    letGo();
    if (arrivals?.length) say(arrivals.join(' '));
  }

  private selected(): string[] {
    const { nodes, tree } = this.canvas.getState();
    const items = nodes
      .filter(
        ({ selected, draggable, type }) => selected && draggable !== false && type !== 'region',
      )
      .map(({ id }) => itemOf(id));
    return [...new Set(items.flatMap((id) => [id, ...tree.descendants(id)]))];
  }
}
