import type { Polygon } from './polygon';
import { finder, GAP_REACH } from './regionAt';

/** Which region lies where on a map picture, in square cells. */
export interface LabelRaster {
  cols: number;
  rows: number;
  /** The side of a cell, in pixels of the picture. */
  cell: number;
  /** Row by row from the top left, the index of the region at the middle of each cell; -1: none. */
  labels: Int16Array;
}

export function labelRaster(
  regions: readonly { polygon: Polygon }[],
  [width, height]: readonly [width: number, height: number],
  cols = 240,
  gapReach = GAP_REACH,
): LabelRaster {
  const cell = width / cols;
  const rows = Math.max(1, Math.ceil(height / cell));
  const labels = new Int16Array(cols * rows);
  const indexAt = finder(regions, [width, height], gapReach);
  for (let row = 0; row < rows; row++) {
    for (let col = 0; col < cols; col++) {
      labels[row * cols + col] = indexAt([(col + 0.5) * cell, (row + 0.5) * cell]);
    }
  }
  return { cols, rows, cell, labels };
}

/** The regions that touch, each pair once as "<smaller index>-<larger index>". */
export function neighbourPairs({ cols, rows, labels }: LabelRaster): Set<string> {
  const pairs = new Set<string>();
  const add = (a: number, b: number) => {
    if (a !== b && a >= 0 && b >= 0) pairs.add(`${Math.min(a, b)}-${Math.max(a, b)}`);
  };
  for (let row = 0; row < rows; row++) {
    for (let col = 0; col < cols; col++) {
      const at = row * cols + col;
      if (col + 1 < cols) add(labels[at]!, labels[at + 1]!);
      if (row + 1 < rows) add(labels[at]!, labels[at + cols]!);
    }
  }
  return pairs;
}
