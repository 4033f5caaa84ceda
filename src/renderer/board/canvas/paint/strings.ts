import type { Position } from '@shared/shell/schemas';
import { type Box, overlap } from '../boxes';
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

/** A string with the cards it is tied to. */
export interface TiedString {
  string: BoardString;
  from: BoardNode;
  to: BoardNode;
}

/** How the strings hang. It is reckoned when one is needed, and again only when its cards have moved. */
export class Hanging {
  private readonly hangs = new WeakMap<BoardNode, WeakMap<BoardNode, Hang>>();
  private nodes: readonly BoardNode[] = [];
  private strings: readonly BoardString[] = [];
  private tied: TiedString[] = [];

  of({ from, to }: TiedString): Hang {
    const known = this.hangs.get(from) ?? new WeakMap<BoardNode, Hang>();
    const hang = known.get(to) ?? hangBetween(nodeBox(from), nodeBox(to));
    this.hangs.set(from, known.set(to, hang));
    return hang;
  }

  tie(strings: readonly BoardString[], nodes: readonly BoardNode[]): readonly TiedString[] {
    if (strings === this.strings && nodes === this.nodes) return this.tied;
    const byId = new Map(nodes.map((node) => [node.id, node]));
    this.strings = strings;
    this.nodes = nodes;
    this.tied = strings.flatMap((string) => {
      const from = byId.get(string.from);
      const to = byId.get(string.to);
      return from && to ? { string, from, to } : [];
    });
    return this.tied;
  }

  /** The topmost string within reach of a point. */
  at(point: Position, reach: number): { string: BoardString; hang: Hang } | undefined {
    const near = { x: point.x - reach, y: point.y - reach, w: 2 * reach, h: 2 * reach };
    for (const tied of this.tied.toReversed()) {
      if (!overlap(roomOf(tied), near)) continue;
      const hang = this.of(tied);
      if (distanceTo(hang, point) <= reach) return { string: tied.string, hang };
    }
  }
}

/** No string hangs outside this box around its two cards. */
export function roomOf({ from, to }: TiedString): Box {
  const a = nodeBox(from);
  const b = nodeBox(to);
  const x = Math.min(a.x, b.x);
  const y = Math.min(a.y, b.y);
  const bottom = Math.max(a.y + a.h, b.y + b.h) + LONGEST_SAG;
  return { x, y, w: Math.max(a.x + a.w, b.x + b.w) - x, h: bottom - y };
}

const LONGEST_SAG = 52;

/** The string between two cards: tied where they are nearest, and hanging a little. */
export function hangBetween(a: Box, b: Box): Hang {
  const [from, to] = closestAnchors(a, b);
  const length = Math.hypot(to.x - from.x, to.y - from.y);
  const sag = Math.min(LONGEST_SAG, 8 + 0.17 * length);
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
