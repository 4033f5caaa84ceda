import { askAi } from '@main/ai/askAi';
import { copyToRead } from '@main/ai/preparePictures';
import { extractJson, type Reply, repliesIn, textOf } from '@main/ai/readJson';
import type { Campaign } from '@main/campaign';
import { pictureSize } from '@main/pictures/pictureFiles';
import type { Asked } from '@main/shell/handlers';
import { isSpot } from '@shared/places/mapLabels';
import { BIOMES, PlaceKind, placeLook } from '@shared/places/places';
import {
  centroid,
  type Point,
  type Polygon,
  pointInPolygon,
  polygonArea,
} from '@shared/places/polygon';
import type { PlaceShapeInput } from '@shared/places/requests';

/** Services tell where things are in a square of this side, whatever the shape of the picture. */
const GRID = 1000;
const LONG_SIDE_PX = 1568;
const LONGEST_ASK = 600;

const SYSTEM = `You read fantasy world maps for the game master of a D&D campaign. \
Outline the distinct areas that you can see: each sea or large lake, each land region of one kind of terrain \
(forest, mountains, desert and so on), and each symbol of a city, town or village. Follow the coastlines and the edges of the terrain. \
Coordinates run from 0,0 at the top left to ${GRID},${GRID} at the bottom right of the picture, whatever its shape. \
Reply with ONE JSON object and nothing else: \
{"regions": [{"name": "...", "kind": "${PlaceKind.options.join('|')}", "biome": "${BIOMES.join('|')}", "summary": "one short line", "polygon": [[x,y], ...]}]}. \
Land regions and seas take 6 to 30 points each; settlements and landmarks a small shape of 4 to 6 points around the symbol. \
Use the names that are written on the map, and invent fitting fantasy names for the others. At most 40 regions.`;

/** Has the writing service look at a map for its lands, seas and towns. Nothing is stored yet. */
export function findRegions({ mapId, ask }: { mapId: string; ask: string }, asked: Asked) {
  const { campaign } = asked;
  const title = `Reading ${campaign.mapRow(mapId).name}`;
  return askAi(asked, { kind: 'world:findRegions', key: mapId, title }, async (generate) => {
    const { file, width, height } = await mapImage(campaign, mapId);
    const picture = await copyToRead(file, LONG_SIDE_PX).catch((cause) => {
      throw new Error('Could not read this map picture', { cause });
    });
    const reply = await generate({
      system: SYSTEM,
      prompt: regionsPrompt(campaign.info().name, ask),
      images: [picture],
      json: true,
      maxTokens: 8000,
    });
    return parseRegions(reply, width, height);
  });
}

/** A map's picture file, and the size that the places on it are measured in. */
async function mapImage(campaign: Campaign, mapId: string) {
  const { image_path, width, height } = campaign.mapRow(mapId);
  const file = campaign.assetFile(image_path);
  if (!file) throw new Error('The map image is missing from the campaign folder');
  const size = width && height ? { width, height } : await pictureSize(file);
  if (!size) throw new Error('Could not read the size of this map picture');
  return { file, ...size };
}

function regionsPrompt(campaignName: string, ask: string): string {
  const wish = ask.trim().slice(0, LONGEST_ASK);
  return [
    `Campaign: ${campaignName}.`,
    'Here is the world map: outline its seas, its lands by terrain, and its settlements.',
    ...(wish ? [`The DM adds: ${wish}`] : []),
  ].join('\n');
}

interface FoundRegions {
  /** Areas first, the largest before the smaller ones; then what lies in them. */
  regions: PlaceShapeInput[];
  /** How many outlines could not be used. */
  dropped: number;
}

const MOST_READ = 80;
const MOST_POINTS = 200;
const LEAST_AREA = 4;

/** What a service saw, in the pixels of the map's picture. */
export function parseRegions(reply: string, width: number, height: number): FoundRegions {
  const items = repliesIn(extractJson(reply).regions, MOST_READ);
  const read = items.flatMap((item) => readRegion(item, width, height) ?? []);
  const sorted = read.toSorted((a, b) => Number(isSpot(a)) - Number(isSpot(b)) || b.area - a.area);
  const regions = sorted.map(({ area, ...region }) => {
    const around = isSpot(region) ? landAround(sorted, centroid(region.polygon)) : -1;
    return { ...region, parent: around < 0 ? null : around };
  });
  return { regions, dropped: items.length - read.length };
}

type Read = PlaceShapeInput & { area: number };

function readRegion(item: Reply, width: number, height: number): Read | null {
  const name = textOf(item.name, 120);
  const kind = PlaceKind.safeParse(item.kind).data ?? 'region';
  const { biome } = placeLook({ biome: textOf(item.biome, 40) });
  const polygon = pointsOf(item.polygon).map(
    ([x, y]): Point => [scaled(x, width), scaled(y, height)],
  );
  const area = polygon.length < 3 ? 0 : polygonArea(polygon);
  if (!name || area < LEAST_AREA) return null;
  return {
    name,
    kind,
    biome: biome ?? (kind === 'sea' ? 'water' : null),
    polygon,
    parent: null,
    summary: textOf(item.summary, 300),
    area,
  };
}

function pointsOf(value: unknown): Polygon {
  if (!Array.isArray(value)) return [];
  return value.slice(0, MOST_POINTS).flatMap((point) => {
    const [x, y] = Array.isArray(point) ? point : [point?.x, point?.y];
    const at = [Number(x), Number(y)] as const;
    return at.every(Number.isFinite) ? [at] : [];
  });
}

const scaled = (at: number, side: number): number =>
  Math.round((Math.min(GRID, Math.max(0, at)) / GRID) * side * 10) / 10;

/** The smallest land that holds a point; -1 on the open sea. */
function landAround(sorted: readonly Read[], point: Point): number {
  return sorted.reduce((best, region, at) => {
    const isLand = !isSpot(region) && region.kind !== 'sea';
    const isSmaller = best < 0 || region.area < sorted[best]!.area;
    return isLand && isSmaller && pointInPolygon(point, region.polygon) ? at : best;
  }, -1);
}
