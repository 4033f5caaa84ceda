import type { Position } from '@shared/shell/schemas';
import type { Box } from '../boxes';
import { type BoardNode, nodeBox } from '../nodes/boardNodes';

/** A link between two cards as the canvas draws it. */
export interface BoardString {
  id: string;
  /** The nodes it is tied to. */
  from: string;
  to: string;
  label: string;
  /** The colour of its kind; null: what the link is decides. */
  colour: string | null;
  isSecret: boolean;
  isClue: boolean;
  isResolved: boolean;
  isDimmed: boolean;
  isHidden: boolean;
}

/** A string hangs from its two knots in a curve with one control point. */
export interface Hang {
  ax: number;
  ay: number;
  cx: number;
  cy: number;
  bx: number;
  by: number;
}

/** How every string hangs. It is reckoned again only for strings whose cards have moved. */
export class Hanging {
  private known = new Map<string, { from: BoardNode; to: BoardNode; hang: Hang }>();
  private nodes: readonly BoardNode[] = [];
  private strings: readonly BoardString[] = [];
  private tied: { string: BoardString; hang: Hang }[] = [];

  of(strings: readonly BoardString[], nodes: readonly BoardNode[]) {
    if (strings !== this.strings || nodes !== this.nodes) this.hangUp(strings, nodes);
    return this.tied;
  }

  private hangUp(strings: readonly BoardString[], nodes: readonly BoardNode[]): void {
    const byId = new Map(nodes.map((node) => [node.id, node]));
    const before = this.known;
    this.known = new Map();
    this.strings = strings;
    this.nodes = nodes;
    this.tied = strings.flatMap((string) => {
      const from = byId.get(string.from);
      const to = byId.get(string.to);
      if (!from || !to) return [];
      const last = before.get(string.id);
      const isSame = last?.from === from && last.to === to;
      const entry = isSame ? last : { from, to, hang: hangBetween(nodeBox(from), nodeBox(to)) };
      this.known.set(string.id, entry);
      return { string, hang: entry.hang };
    });
  }

  /** The topmost string within reach of a point. */
  at(point: Position, reach: number): { string: BoardString; hang: Hang } | undefined {
    return this.tied.findLast(({ hang }) => distanceTo(hang, point) <= reach);
  }
}

/** The string between two cards: tied where they are nearest, and hanging a little. */
export function hangBetween(a: Box, b: Box): Hang {
  const [from, to] = closestAnchors(a, b);
  const length = Math.hypot(to.x - from.x, to.y - from.y);
  const sag = Math.min(52, 8 + 0.17 * length);
  return {
    ax: from.x,
    ay: from.y,
    cx: (from.x + to.x) / 2,
    cy: (from.y + to.y) / 2 + sag,
    bx: to.x,
    by: to.y,
  };
}

export function labelPoint({ ax, ay, cx, cy, bx, by }: Hang): Position {
  return { x: (ax + 2 * cx + bx) / 4, y: (ay + 2 * cy + by) / 4 };
}

/** The room a string takes up, its label's middle included. */
export function hangBox({ ax, ay, cx, cy, bx, by }: Hang): Box {
  const x = Math.min(ax, bx, cx);
  const y = Math.min(ay, by);
  return { x, y, w: Math.max(ax, bx, cx) - x, h: Math.max(ay, by, cy) - y };
}

const STEPS = 12;

/** How far a point is from a string, along a dozen straight pieces of its curve. */
function distanceTo(hang: Hang, { x, y }: Position): number {
  const { ax, ay, cx, cy, bx, by } = hang;
  let nearest = Number.POSITIVE_INFINITY;
  let [fromX, fromY] = [ax, ay];
  for (let step = 1; step <= STEPS; step++) {
    const t = step / STEPS;
    const toX = (1 - t) ** 2 * ax + 2 * t * (1 - t) * cx + t ** 2 * bx;
    const toY = (1 - t) ** 2 * ay + 2 * t * (1 - t) * cy + t ** 2 * by;
    const [dx, dy] = [toX - fromX, toY - fromY];
    const along = ((x - fromX) * dx + (y - fromY) * dy) / (dx * dx + dy * dy || 1);
    const at = Math.min(1, Math.max(0, along));
    nearest = Math.min(nearest, Math.hypot(x - fromX - at * dx, y - fromY - at * dy));
    [fromX, fromY] = [toX, toY];
  }
  return nearest;
}

/** Where a string can be tied to a card, as shares of its width and height. */
const ANCHORS = [
  [0.5, 0],
  [0.5, 1],
  [0, 0],
  [1, 0],
  [0, 1],
  [1, 1],
] as const;

/** The two places to tie a string, one on each card, that are nearest to each other. */
export function closestAnchors(a: Box, b: Box): [Position, Position] {
  let nearest = Number.POSITIVE_INFINITY;
  let [ax, ay, bx, by] = [a.x, a.y, b.x, b.y];
  for (const [acrossA, downA] of ANCHORS) {
    const fromX = a.x + acrossA * a.w;
    const fromY = a.y + downA * a.h;
    for (const [acrossB, downB] of ANCHORS) {
      const toX = b.x + acrossB * b.w;
      const toY = b.y + downB * b.h;
      const distance = (fromX - toX) ** 2 + (fromY - toY) ** 2;
      if (distance >= nearest) continue;
      nearest = distance;
      [ax, ay, bx, by] = [fromX, fromY, toX, toY];
    }
  }
  return [
    { x: ax, y: ay },
    { x: bx, y: by },
  ];
}
