import type { Position } from '@shared/shell/schemas';
import type { Box } from './boxes';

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

/** A string hangs from its two ends in a curve with one control point. */
export interface Hang {
  ax: number;
  ay: number;
  cx: number;
  cy: number;
  bx: number;
  by: number;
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
  let pair: [Position, Position] = [a, b];
  for (const [acrossA, downA] of ANCHORS) {
    const ax = a.x + acrossA * a.w;
    const ay = a.y + downA * a.h;
    for (const [acrossB, downB] of ANCHORS) {
      const bx = b.x + acrossB * b.w;
      const by = b.y + downB * b.h;
      const distance = (ax - bx) ** 2 + (ay - by) ** 2;
      if (distance >= nearest) continue;
      nearest = distance;
      pair = [
        { x: ax, y: ay },
        { x: bx, y: by },
      ];
    }
  }
  return pair;
}
