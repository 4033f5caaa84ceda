import { type LabelRaster, labelRaster, neighbourPairs } from '@shared/places/labelRaster';
import type { RegionView } from '@shared/places/places';
import { type Polygon, polygonArea } from '@shared/places/polygon';
import type { Size } from '@shared/places/regionAt';

/** The area of a region as it is drawn: cut out where a smaller one lies in it, and touching the next. */
interface ShadedArea {
  /** An SVG path, in pixels of the picture; empty for a region too small for a cell. */
  path: string;
  colour: string;
}

type Shape = Pick<RegionView, 'polygon'>;

const COLOURS = ['#c96f5f', '#d9b04f', '#7fa86a', '#9a83c0', '#5f9cb0', '#c78a4f', '#b8708f'];

const COLUMNS = 240;
/** Only what a hand leaves open between two outlines is closed: a click may miss a coast by more. */
const DRAWN_GAP = 0.01;

interface Kept {
  size: Size;
  polygons: readonly Polygon[];
  areas: ShadedArea[];
}
/** The latest first. Zooming, a new name or the party's walk change no outline. */
const kept: Kept[] = [];
const KEPT = 20;

/** One area for each region, in their order. */
export function regionShading(regions: readonly Shape[], size: Size): ShadedArea[] {
  const before = kept.find(
    ({ size: [width, height], polygons }) =>
      width === size[0] &&
      height === size[1] &&
      polygons.length === regions.length &&
      polygons.every((polygon, at) => polygon === regions[at]!.polygon),
  );
  if (before) return before.areas;

  const raster = labelRaster(regions, size, COLUMNS, DRAWN_GAP);
  const colours = coloursFor(regions, raster);
  const areas = outlinesOf(raster, regions.length).map((rings, at) => ({
    path: rings.map((ring) => ringPath(ring, raster.cell)).join(''),
    colour: colours[at]!,
  }));
  kept.unshift({ size, polygons: regions.map(({ polygon }) => polygon), areas });
  kept.splice(KEPT);
  return areas;
}

/** Neighbours differ; the largest regions choose first. */
function coloursFor(regions: readonly Shape[], raster: LabelRaster): string[] {
  const neighbours = regions.map((): number[] => []);
  for (const pair of neighbourPairs(raster)) {
    const [a, b] = pair.split('-').map(Number) as [number, number];
    neighbours[a]!.push(b);
    neighbours[b]!.push(a);
  }
  const chosen: string[] = [];
  const order = regions.map(({ polygon }, at) => ({ at, area: polygonArea(polygon) }));
  for (const { at } of order.sort((a, b) => b.area - a.area)) {
    const taken = new Set(neighbours[at]!.map((other) => chosen[other]));
    chosen[at] = COLOURS.find((colour) => !taken.has(colour)) ?? COLOURS[at % COLOURS.length]!;
  }
  return chosen;
}

/** Corners of cells, numbered row by row. */
type Ring = { x: number[]; y: number[] };

/** Clockwise, straight on, anticlockwise, back. */
const TURNS = [1, 0, 3, 2];

/** The borders of every region along the cells, rounded off; a hole is a ring of its own. */
export function outlinesOf({ cols, rows, labels }: LabelRaster, regions: number): Ring[][] {
  const width = cols + 1;
  /** The next corner to the right, below, to the left, above: clockwise around a cell. */
  const steps = [1, width, -1, -width] as const;
  /** For each region the corners its border leaves, and there a bit for each way. */
  const leaving = Array.from({ length: regions }, () => new Map<number, number>());
  const labelAt = (col: number, row: number) =>
    col < 0 || row < 0 || col >= cols || row >= rows ? -1 : labels[row * cols + col]!;

  for (let row = 0; row < rows; row++) {
    for (let col = 0; col < cols; col++) {
      const label = labels[row * cols + col]!;
      if (label < 0) continue;
      const ways = leaving[label]!;
      const corner = row * width + col;
      const add = (at: number, way: number) => ways.set(at, (ways.get(at) ?? 0) | (1 << way));
      if (labelAt(col, row - 1) !== label) add(corner, 0);
      if (labelAt(col + 1, row) !== label) add(corner + 1, 1);
      if (labelAt(col, row + 1) !== label) add(corner + width + 1, 2);
      if (labelAt(col - 1, row) !== label) add(corner + width, 3);
    }
  }

  return leaving.map((ways) => {
    const rings: Ring[] = [];
    for (const start of ways.keys()) {
      while (ways.get(start)) {
        const corners: number[] = [];
        let corner = start;
        let way = 3;
        do {
          const open = ways.get(corner)!;
          // Turning clockwise keeps cells that touch at a corner only in rings of their own.
          way = TURNS.map((turn) => (way + turn) % 4).find((next) => open & (1 << next))!;
          ways.set(corner, open & ~(1 << way));
          corners.push(corner);
          corner += steps[way]!;
        } while (corner !== start);
        rings.push({
          x: rounded(corners.map((at) => at % width)),
          y: rounded(corners.map((at) => Math.floor(at / width))),
        });
      }
    }
    return rings;
  });
}

const SMOOTHINGS = 8;

/** The middles of a ring's edges, each drawn towards those beside it. */
function rounded(corners: readonly number[]): number[] {
  const last = corners.length - 1;
  const points = corners.map((at, i) => (at + corners[i === last ? 0 : i + 1]!) / 2);
  for (let pass = 0; pass < SMOOTHINGS; pass++) {
    const first = points[0]!;
    let before = points[last]!;
    for (let i = 0; i <= last; i++) {
      const point = points[i]!;
      const after = i === last ? first : points[i + 1]!;
      points[i] = (before + 2 * point + after) / 4;
      before = point;
    }
  }
  return points;
}

function ringPath({ x, y }: Ring, cell: number): string {
  let path = '';
  for (const [at, across] of x.entries()) {
    path += `${at === 0 ? 'M' : 'L'}${tenths(across * cell)} ${tenths(y[at]! * cell)}`;
  }
  return `${path}Z`;
}

const tenths = (value: number): number => Math.round(value * 10) / 10;
