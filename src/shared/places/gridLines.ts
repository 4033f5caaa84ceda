/** The lines of a square grid over a picture, as a path; none on the picture's edges. */
export function squareGrid(cols: number, width: number, height: number): string {
  const cell = width / cols;
  // A rest of less than a hundredth is no row.
  const rows = Math.ceil(height / cell - 0.01);
  const down = Array.from(
    { length: cols - 1 },
    (_, at) => `M${tenth((at + 1) * cell)} 0V${height}`,
  );
  const across = Array.from(
    { length: Math.max(0, rows - 1) },
    (_, at) => `M0 ${tenth((at + 1) * cell)}H${width}`,
  );
  return [...down, ...across].join('');
}

/**
 * A grid of hexes with a point on top, `cols` in a row. Each hex draws its three upper edges: the others
 * are those of its neighbours. Some reach over the picture's edge.
 */
export function hexGrid(cols: number, width: number, height: number): string {
  const w = width / cols;
  const r = w / Math.sqrt(3);
  const rows = Math.ceil((height + r) / (1.5 * r));
  const pieces: string[] = [];
  for (let row = 0; row < rows; row++) {
    const y = row * 1.5 * r;
    for (let col = -1; col <= cols; col++) {
      const x = w / 2 + col * w + (row % 2 ? w / 2 : 0);
      if (x < -w || x > width + w) continue;
      const [left, right] = [tenth(x - w / 2), tenth(x + w / 2)];
      const [upper, lower] = [tenth(y - r / 2), tenth(y + r / 2)];
      pieces.push(`M${left} ${upper}L${tenth(x)} ${tenth(y - r)}L${right} ${upper}V${lower}`);
    }
  }
  return pieces.join('');
}

const tenth = (value: number): number => Math.round(value * 10) / 10;
