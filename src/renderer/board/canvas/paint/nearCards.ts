import { type BoardNode, nodeBox } from '../nodes/boardNodes';

/** Below this zoom no card can be read, so none has content. */
export const READABLE_ZOOM = 0.55;
export const isReadable = (zoom: number): boolean => zoom >= READABLE_ZOOM;

/** How far outside the view a card gets its content, and how far it keeps it, in window pixels. */
const ENTER_PX = 100;
const LEAVE_PX = 260;
const CONTENTS_PER_FRAME = 6;
const ARRIVALS_PER_FRAME = 30;

/** A view that moves further than this in a frame is too fast to read. */
const FAST_PX = 24;
const FAST_ZOOM = 1.02;

/** What the window shows of the board. */
export interface View {
  /** Where the board's origin lies in the canvas, in window pixels. */
  x: number;
  y: number;
  zoom: number;
  width: number;
  height: number;
}

/**
 * The cards that carry content, because they are in view or close by. The painter draws the others.
 * Content comes and goes for a few cards a frame, so that none is late, and not while the view rushes by.
 */
export class NearCards {
  private near: ReadonlySet<string> = new Set();
  private readonly listeners = new Map<string, () => void>();
  private last: View | null = null;
  private isFirst = true;

  /** Another set whenever a card came or went. */
  get ids(): ReadonlySet<string> {
    return this.near;
  }

  /** Tells when the content of a card comes or goes. */
  listen(id: string, onChange: () => void): () => void {
    this.listeners.set(id, onChange);
    return () => this.listeners.delete(id);
  }

  /** Answers whether more is to be done in the next frame. */
  follow(view: View, nodes: readonly BoardNode[]): boolean {
    // A board that was just opened shows its cards at once.
    const most = this.isFirst ? Number.POSITIVE_INFINITY : CONTENTS_PER_FRAME;
    const { last } = this;
    this.last = view;
    if (last && !this.isFirst && isFast(last, view)) return true;
    const changed: string[] = [];
    const isChanged = (node: BoardNode) => {
      const isNear = this.near.has(node.id);
      const wanted = isReadable(view.zoom) && isWithin(node, view, isNear ? LEAVE_PX : ENTER_PX);
      return wanted !== isNear;
    };
    const isUnfinished = nodes.some((node) => isChanged(node) && changed.push(node.id) > most);
    this.change(changed.slice(0, most));
    this.isFirst &&= nodes.length === 0;
    return isUnfinished;
  }

  private change(ids: readonly string[]): void {
    if (ids.length === 0) return;
    const near = new Set(this.near);
    for (const id of ids) near.delete(id) || near.add(id);
    this.near = near;
    for (const id of ids) this.listeners.get(id)?.();
  }
}

/**
 * The nodes that are on the page. Thousands at once would keep a large board waiting, so those in view
 * come first, and the others a few a frame while the hand rests. Until then the painter shows them.
 * Answers null when all are there.
 */
export function arrive(
  view: View,
  nodes: readonly BoardNode[],
  arrived: ReadonlySet<string>,
  isResting: boolean,
): ReadonlySet<string> | null {
  const missing = nodes.filter(({ id }) => !arrived.has(id));
  if (arrived.size > nodes.length - missing.length) {
    // Some are gone, as all are when another board is opened. Should they come back, they arrive anew.
    return new Set(nodes.flatMap(({ id }) => (arrived.has(id) ? id : [])));
  }
  if (missing.length === 0) return null;
  const inView = !isReadable(view.zoom) ? [] : missing.filter((node) => isWithin(node, view, 0));
  if (inView.length === 0 && !isResting) return arrived;
  const next = inView.length > 0 ? inView : missing.slice(0, ARRIVALS_PER_FRAME);
  return new Set([...arrived, ...next.map(({ id }) => id)]);
}

const isFast = (from: View, to: View): boolean =>
  Math.max(from.zoom / to.zoom, to.zoom / from.zoom) > FAST_ZOOM ||
  Math.hypot(to.x - from.x, to.y - from.y) > FAST_PX;

function isWithin(node: BoardNode, { x, y, zoom, width, height }: View, marginPx: number): boolean {
  const box = nodeBox(node);
  const left = box.x * zoom + x;
  const top = box.y * zoom + y;
  return (
    left < width + marginPx &&
    left + box.w * zoom > -marginPx &&
    top < height + marginPx &&
    top + box.h * zoom > -marginPx
  );
}
