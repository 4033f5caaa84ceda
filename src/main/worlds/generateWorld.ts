import { seededRandom } from '@shared/basics/seededRandom';
import type { Biome, PlaceKind } from '@shared/places/places';
import type { Point, Polygon } from '@shared/places/polygon';
import type { PlaceShapeInput } from '@shared/places/requests';
import {
  LAND_SHARE,
  MOST_SETTLEMENTS,
  type WorldClimate,
  type WorldOptions,
  type WorldSize,
} from '@shared/worlds/world';
import { cellPolygon, flood, type Grid, layCells, neighboursOf, outlineOf } from './cells';
import { landWords, Names } from './names';
import { makeNoise, type Noise } from './noise';

const CELLS: Record<WorldSize, number> = { small: 120, medium: 220, large: 360 };
const WARMTH: Record<WorldClimate, number> = { cold: -0.25, temperate: 0, warm: 0.22 };

/** Where people settle, and how gladly. */
const SETTLED: Partial<Record<Biome, number>> = {
  grassland: 3,
  forest: 2,
  hills: 2,
  jungle: 1,
  swamp: 0.6,
  tundra: 0.6,
  badlands: 0.6,
  desert: 0.5,
};
const BY_THE_WATER = 2;

export type SettlementKind = Extract<PlaceKind, 'city' | 'town' | 'village'>;
const SETTLEMENTS: Record<SettlementKind, { word: string; radius: number }> = {
  city: { word: 'City', radius: 26 },
  town: { word: 'Town', radius: 19 },
  village: { word: 'Village', radius: 13 },
};

/** What the painter paints: cells with a land and a height each, and the places on them. */
export interface World extends Grid {
  /** "water" for all cells that are no land. */
  biomes: Biome[];
  /** How high a cell lies among the land, from 0 to 1; 0 for water. */
  heights: number[];
  settlements: { at: Point; kind: SettlementKind }[];
  /** Areas first, then the settlements in them. */
  regions: PlaceShapeInput[];
}

interface Making {
  /** Names that no place may get, by `placeKey`. */
  taken?: Iterable<string>;
  width?: number;
  height?: number;
}

/**
 * A world from its seed. Every choice is drawn from one source of random numbers, in this order: noise,
 * cells, settlements, names. Another order would give another world for every seed that somebody noted.
 */
export function generateWorld(
  options: WorldOptions,
  { taken = [], width = 2048, height = 1366 }: Making = {},
): World {
  const random = seededRandom(options.seed);
  const elevation = makeNoise(random);
  const climate = makeNoise(random);
  makeNoise(random); // drawn and not used: the painter has a source of its own

  const grid = layCells(width, height, CELLS[options.size], random);
  const polygons = grid.seeds.map((_, i) => cellPolygon(grid, i));
  const neighbours = neighboursOf(polygons);
  const heights = raiseLand(grid, elevation, options.land);
  const isLand = heights.map((rank) => rank !== null);
  const ground = heights.map((rank, i) =>
    rank === null ? 'water' : biomeAt(grid, i, rank, WARMTH[options.climate], climate),
  );
  const biomes = smooth(smooth(ground, neighbours), neighbours);

  const sites = settle(grid, biomes, neighbours, options.settlements, random);
  for (const site of sites.slice(0, sites.length && Math.max(1, Math.round(sites.length / 3))))
    for (const cell of [site, ...neighbours[site]!])
      if (biomes[cell] === 'grassland') biomes[cell] = 'farmland';

  const names = new Names(random, seededRandom(options.seed + 1), new Set(taken));
  const { areas, areaOfCell } = nameAreas(grid, polygons, neighbours, biomes, names);
  const settlements = sites.map((site, order) => ({
    at: grid.seeds[site]!,
    kind: settlementKind(order, sites.length),
  }));
  const towns = settlements.map(({ at, kind }, order): PlaceShapeInput => {
    const cell = sites[order]!;
    const isByWater = neighbours[cell]!.some((other) => !isLand[other]);
    return {
      name: names.town(),
      kind,
      biome: biomes[cell]!,
      polygon: hexagon(at, SETTLEMENTS[kind].radius),
      parent: areaOfCell.get(cell)!,
      summary: SETTLEMENTS[kind].word + (isByWater ? ' on the water' : ''),
    };
  });
  return {
    ...grid,
    biomes,
    heights: heights.map((rank) => rank ?? 0),
    settlements,
    regions: [...areas, ...towns],
  };
}

/** The height of each land cell among all land, from 0 to just below 1; null for water. */
function raiseLand(grid: Grid, noise: Noise, land: number): (number | null)[] {
  const { width, height, cw, ch, seeds } = grid;
  const elevations = seeds.map(([x, y]) => {
    const nx = x / width;
    const ny = y / height;
    const fromMiddle = 4 * (nx - 0.5) ** 2 + 4 * (ny - 0.5) ** 2;
    const rim = Math.min(nx, 1 - nx, ny, 1 - ny);
    const fall = rim < 0.06 ? (0.06 - rim) * 6 : 0;
    const hills = noise(3.2 * nx, (3.2 * ny * height) / width, 5) * 0.85;
    return hills - 0.42 * fromMiddle - fall;
  });
  const share = Math.min(LAND_SHARE.most, Math.max(LAND_SHARE.least, land));
  const count = elevations.length;
  const seaLevel = elevations.toSorted((a, b) => a - b)[
    Math.min(count - 1, Math.floor((1 - share) * count))
  ]!;
  const isLand = seeds.map(
    ([x, y], i) =>
      elevations[i]! > seaLevel &&
      x > 0.6 * cw &&
      x < width - 0.6 * cw &&
      y > 0.6 * ch &&
      y < height - 0.6 * ch,
  );
  const dry = elevations.filter((_, i) => isLand[i]);
  return elevations.map((one, i) =>
    isLand[i] ? dry.filter((other) => other < one).length / dry.length : null,
  );
}

function biomeAt(grid: Grid, i: number, rank: number, warmth: number, noise: Noise): Biome {
  const { width, height } = grid;
  const [x, y] = grid.seeds[i]!;
  const moisture = noise((x / width) * 1.8, ((y / height) * 1.8 * height) / width, 3);
  const swing = noise((x / width) * 1.3 + 7, (y / height) * 1.3, 2) - 0.5;
  // Warmest along the middle of the sheet, colder with height.
  const heat = 0.64 - 0.75 * Math.abs(y / height - 0.5) + warmth - 0.2 * rank + 0.25 * swing;
  if (rank > 0.88) return heat < 0.25 ? 'snow' : 'mountains';
  if (rank > 0.72) return heat < 0.2 ? 'tundra' : 'hills';
  if (heat < 0.16) return 'snow';
  if (heat < 0.3) return 'tundra';
  if (moisture < 0.4) return heat > 0.7 ? 'desert' : heat > 0.6 ? 'badlands' : 'grassland';
  if (moisture > 0.6 && rank < 0.3) return 'swamp';
  if (moisture > 0.5) return heat > 0.8 ? 'jungle' : 'forest';
  return 'grassland';
}

/** A cell that stands alone among others takes the land of most of them. */
function smooth(biomes: readonly Biome[], neighbours: readonly number[][]): Biome[] {
  return biomes.map((own, i) => {
    if (own === 'water' || own === 'mountains') return own;
    const counts = new Map<Biome, number>();
    for (const other of neighbours[i]!) {
      const biome = biomes[other]!;
      if (biome !== 'water') counts.set(biome, (counts.get(biome) ?? 0) + 1);
    }
    const same = counts.get(own) ?? 0;
    let best: { biome: Biome; count: number } = { biome: own, count: same };
    for (const [biome, count] of counts) if (count > best.count) best = { biome, count };
    return same <= 1 && best.count >= 3 ? best.biome : own;
  });
}

/** The cells with a settlement, the best place first. */
function settle(
  { width, height, seeds }: Grid,
  biomes: readonly Biome[],
  neighbours: readonly number[][],
  wanted: number,
  random: () => number,
): number[] {
  const candidates = biomes
    .flatMap((biome, cell) => {
      const weight = SETTLED[biome];
      if (!weight) return [];
      const isByWater = neighbours[cell]!.some((other) => biomes[other] === 'water');
      const score = (weight + (isByWater ? BY_THE_WATER : 0)) * (0.6 + 0.8 * random());
      return [{ cell, score }];
    })
    .sort((a, b) => b.score - a.score);
  const most = Math.min(MOST_SETTLEMENTS, Math.max(0, wanted));
  const apart = 0.45 * Math.sqrt((width * height) / Math.max(1, wanted));
  const sites: number[] = [];
  for (const { cell } of candidates) {
    if (sites.length >= most) break;
    const [x, y] = seeds[cell]!;
    const isFree = sites.every((site) => {
      const [sx, sy] = seeds[site]!;
      return Math.hypot(x - sx, y - sy) > apart;
    });
    if (isFree) sites.push(cell);
  }
  return sites;
}

function settlementKind(order: number, count: number): SettlementKind {
  if (order === 0) return 'city';
  return order <= Math.max(1, Math.round(0.3 * count)) ? 'town' : 'village';
}

function hexagon([x, y]: Point, radius: number): Polygon {
  return Array.from({ length: 6 }, (_, i) => {
    const angle = (i * Math.PI) / 3;
    return [Math.round(x + radius * Math.cos(angle)), Math.round(y + radius * Math.sin(angle))];
  });
}

/** The lands, seas and lakes with their names, and in which of them each cell lies. */
function nameAreas(
  grid: Grid,
  polygons: readonly Polygon[],
  neighbours: readonly number[][],
  biomes: readonly Biome[],
  names: Names,
): { areas: PlaceShapeInput[]; areaOfCell: Map<number, number> } {
  const openSea = openSeaOf(grid, polygons, neighbours, biomes);
  // The open sea is cut into quarters along the diagonals of the sheet.
  const kinds = biomes.map((biome, i) => (openSea.has(i) ? quarterOf(grid, i) : biome));
  const areas: PlaceShapeInput[] = [];
  const areaOfCell = new Map<number, number>();
  const seen = new Set<number>();
  for (const [start, biome] of biomes.entries()) {
    if (seen.has(start)) continue;
    const cells = flood(start, neighbours, seen, (cell) => kinds[cell] === kinds[start]);
    const isOpenSea = openSea.has(start);
    if (isOpenSea && cells.length < 3) continue;
    for (const cell of cells) areaOfCell.set(cell, areas.length);
    const called = isOpenSea
      ? { name: names.sea(), summary: `Open sea to the ${kinds[start]}` }
      : biome === 'water'
        ? { name: names.lake(), summary: 'A lake' }
        : { name: names.land(biome), summary: `${landWords(biome)}, ${sizeWords(cells.length)}` };
    areas.push({
      ...called,
      kind: biome === 'water' ? 'sea' : 'region',
      biome,
      polygon: outlineOf(cells.map((cell) => polygons[cell]!)),
      parent: null,
    });
  }
  return { areas, areaOfCell };
}

/** The water that reaches the edge of the sheet; all other is lakes. */
function openSeaOf(
  { width, height }: Grid,
  polygons: readonly Polygon[],
  neighbours: readonly number[][],
  biomes: readonly Biome[],
): Set<number> {
  const atEdge = (cell: number) =>
    polygons[cell]!.some(([x, y]) => x <= 0.5 || y <= 0.5 || x >= width - 0.5 || y >= height - 0.5);
  const seen = new Set<number>();
  const bodies = biomes.flatMap((biome, start) =>
    biome !== 'water' || seen.has(start)
      ? []
      : [flood(start, neighbours, seen, (cell) => biomes[cell] === 'water')],
  );
  return new Set(bodies.filter((cells) => cells.some(atEdge)).flat());
}

function quarterOf({ width, height, seeds }: Grid, cell: number) {
  const [x, y] = seeds[cell]!;
  const dx = x / width - 0.5;
  const dy = y / height - 0.5;
  if (Math.abs(dx) > Math.abs(dy)) return dx > 0 ? 'east' : 'west';
  return dy > 0 ? 'south' : 'north';
}

function sizeWords(cells: number): string {
  if (cells > 12) return 'a wide land';
  return cells >= 5 ? 'a stretch of country' : 'a small area';
}
