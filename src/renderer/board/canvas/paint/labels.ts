import type { Position } from '@shared/shell/schemas';
import { type Box, overlap } from '../boxes';
import { type Hang, pointOn } from './strings';

const LABEL_H = 17;
const SIDES = 13;

/** Where along its string a label is tried, from the middle outwards. */
const TRIES = [0.5, 0.42, 0.58, 0.34, 0.66, 0.26, 0.74, 0.18, 0.82];

/**
 * Finds every label a place on its string where no card and no other label lies on it; in a crowd it
 * stays in the middle.
 */
export function placeLabels(
  labels: readonly { id: string; hang: Hang; textW: number }[],
  cards: readonly Box[],
): Map<string, Box> {
  const taken = [...cards];
  return new Map(
    labels.map(({ id, hang, textW }) => {
      const boxes = TRIES.map((share) => labelBox(pointOn(hang, share), textW + SIDES));
      const free = boxes.find((box) => !taken.some((other) => overlap(box, other)));
      const box = free ?? boxes[0]!;
      taken.push(box);
      return [id, box];
    }),
  );
}

const labelBox = ({ x, y }: Position, w: number): Box => ({
  x: x - w / 2,
  y: y - LABEL_H / 2,
  w,
  h: LABEL_H,
});
