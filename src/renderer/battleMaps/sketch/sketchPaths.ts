import { type Sketch, sketchCell } from '@shared/places/sketch';

/** The side of a square in a drawing. */
export const SQUARE = 20;

const disc = (x: number, y: number, r: number): string =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`;

/** Whether a door or window lies in a wall that runs from left to right. */
type Drawn = (x: number, y: number, isAcross: boolean) => string;

/**
 * How each kind of square is drawn, from its upper left corner: one path for each look, in the order
 * in which they lie on each other. The names are those of the styles.
 */
const SHAPES: Record<string, Record<string, Drawn>> = {
  '.': { floor: (x, y) => `M${x} ${y}h20v20h-20z` },
  '~': {
    water: (x, y) => `M${x} ${y}h20v20h-20z`,
    wave: (x, y) => `M${x + 3} ${y + 11}q3.5-4 7 0t7 0`,
  },
  ':': {
    rubble: (x, y) =>
      disc(x + 6, y + 6, 1.5) +
      disc(x + 14, y + 5, 1.5) +
      disc(x + 6, y + 14, 1.5) +
      disc(x + 14, y + 15, 1.5),
  },
  f: {
    trunk: (x, y) => `M${x + 10} ${y + 10}v8`,
    leaves: (x, y) =>
      disc(x + 7, y + 10, 4.4) + disc(x + 13, y + 10, 4.4) + disc(x + 10, y + 6, 4.6),
  },
  o: { rock: (x, y) => disc(x + 10, y + 10, 6) },
  S: { stairs: (x, y) => `M${x + 2} ${y + 4}h16M${x + 2} ${y + 10}h16M${x + 2} ${y + 16}h16` },
  P: { pillar: (x, y) => `M${x + 4.5} ${y + 4.5}h11v11h-11z` },
  R: {
    counter: (x, y) => `M${x + 3} ${y}h14v20h-14z`,
    plank: (x, y) => `M${x + 7} ${y + 2}v16`,
  },
  T: {
    table: (x, y) => disc(x + 10, y + 10, 7.2),
    ring: (x, y) => disc(x + 10, y + 10, 4),
  },
  B: {
    bed: (x, y) => `M${x + 2.5} ${y + 3}h15v14h-15z`,
    pillow: (x, y) => `M${x + 12.5} ${y + 5}h3.5v10h-3.5z`,
  },
  H: {
    hearth: (x, y) => `M${x} ${y + 4}h20v13h-20z`,
    flame: (x, y) => `M${x + 5} ${y + 16}q-1-6 3-9 0 3 2 4 1-4 3-5 3 5 2 10z`,
  },
  x: { party: (x, y) => `M${x + 5.5} ${y + 5.5}l9 9M${x + 14.5} ${y + 5.5}l-9 9` },
  X: {
    skull: (x, y) => `${disc(x + 10, y + 9, 5.4)}M${x + 7} ${y + 12}h6v4.4h-6z`,
    eyes: (x, y) => disc(x + 8, y + 9.4, 1.5) + disc(x + 12, y + 9.4, 1.5),
  },
  W: {
    pane: (x, y, isAcross) =>
      isAcross ? `M${x} ${y + 8}h20M${x} ${y + 12}h20` : `M${x + 8} ${y}v20M${x + 12} ${y}v20`,
  },
  D: {
    door: (x, y, isAcross) =>
      isAcross
        ? `M${x + 2} ${y + 10}a8 8 0 0 0 16 0M${x} ${y + 10}h20`
        : `M${x + 10} ${y + 2}a8 8 0 0 1 0 16M${x + 10} ${y}v20`,
  },
};
const LOOKS = [...Object.values(SHAPES).flatMap((shapes) => Object.keys(shapes)), 'wall'];

const isWallLike = (cell: string): boolean => cell === '#' || cell === 'D' || cell === 'W';

/** So many squares a side are drawn together: a stroke draws only those anew that it crosses. */
const PATCH = 12;

interface Patch {
  /** Its upper left square. */
  x: number;
  y: number;
  /** A path for each look that is in it, the lowest first. */
  paths: [look: string, path: string][];
}

export function sketchPatches(sketch: Sketch): Patch[] {
  const patches: Patch[] = [];
  for (let y = 0; y < sketch.rows; y += PATCH) {
    for (let x = 0; x < sketch.cols; x += PATCH) {
      const paths = pathsIn(sketch, x, y);
      if (paths.length > 0) patches.push({ x, y, paths });
    }
  }
  return patches;
}

function pathsIn(sketch: Sketch, left: number, top: number): Patch['paths'] {
  const paths = new Map<string, string>();
  const add = (look: string, path: string) => paths.set(look, (paths.get(look) ?? '') + path);
  const at = (x: number, y: number) => sketchCell(sketch, x, y);
  for (let y = top; y < top + PATCH; y++) {
    for (let x = left; x < left + PATCH; x++) {
      const cell = at(x, y);
      if (cell === '#') add('wall', wallAt(at, x, y));
      const isAcross = isWallLike(at(x - 1, y)) || isWallLike(at(x + 1, y));
      for (const [look, draw] of Object.entries(SHAPES[cell] ?? {})) {
        add(look, draw(x * SQUARE, y * SQUARE, isAcross));
      }
    }
  }
  return LOOKS.flatMap((look) => (paths.has(look) ? [[look, paths.get(look)!]] : []));
}

/** What the pencil of a patch can reach: its walls go on into the next one. */
export const patchReach = ({ x, y }: Patch) => ({
  x: (x - 1) * SQUARE,
  y: (y - 1) * SQUARE,
  width: (PATCH + 2) * SQUARE,
  height: (PATCH + 2) * SQUARE,
});

/** Joined to the walls at its right and below; it ends at the edge of a door or window. */
function wallAt(at: (x: number, y: number) => string, x: number, y: number): string {
  const middle = `M${x * SQUARE + 10} ${y * SQUARE + 10}`;
  const [right, below, left, above] = [at(x + 1, y), at(x, y + 1), at(x - 1, y), at(x, y - 1)];
  const isOpening = (cell: string) => cell === 'D' || cell === 'W';
  const strokes = [
    'l.01 0',
    right === '#' ? 'h20' : isOpening(right) && 'h8',
    below === '#' ? 'v20' : isOpening(below) && 'v8',
    isOpening(left) && 'h-8',
    isOpening(above) && 'v-8',
    !isWallLike(below) && !isWallLike(left) && at(x - 1, y + 1) === '#' && 'l-20 20',
    !isWallLike(below) && !isWallLike(right) && at(x + 1, y + 1) === '#' && 'l20 20',
  ];
  return strokes
    .filter(Boolean)
    .map((stroke) => middle + stroke)
    .join('');
}
