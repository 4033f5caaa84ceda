import { seededRandom } from '@shared/basics/seededRandom';
import type { World } from '../generateWorld';
import type { Rgb } from './colours';
import { clamp } from './field';
import { FreeGround } from './freeGround';
import { makeGrain } from './grain';
import { paintGround } from './ground';
import { grow } from './growth';
import { Ink } from './ink';
import { type Lands, layLands } from './lands';
import { bends, drawRiver, riversOf } from './rivers';
import { drawRose } from './rose';
import { type Sheet, sheetOf } from './sheet';
import { shoreOf } from './shore';
import { houses } from './signs';

/**
 * Paints a world as a map on paper, in three bytes a pixel. Names are written over it by the screens.
 *
 * It is painted in layers: the shore, the ground with its washes and light, rivers, and then the signs
 * in ink. The first two are numbers for every pixel; the rest are shapes.
 */
export async function paintWorld(world: World, seed: number): Promise<Uint8Array> {
  const sheet = sheetOf(world, seed);
  const { width, height } = sheet;
  const lands = layLands(sheet, world);
  const shore = shoreOf(sheet, world);
  const ground = paintGround(sheet, lands, shore);
  const signs = drawSigns(sheet, world, lands, shore, ground);
  const { default: sharp } = await import('sharp');
  return sharp(ground, { raw: { width, height, channels: 3 } })
    .composite([{ input: Buffer.from(signs.toSvg(width, height)) }])
    .removeAlpha()
    .raw()
    .toBuffer();
}

const KEPT_FREE = { city: 48, town: 34, village: 24 };

function drawSigns(
  sheet: Sheet,
  world: World,
  lands: Lands,
  shore: Float32Array,
  ground: Uint8Array,
): Ink {
  const { width, height, unit, seed } = sheet;
  const ink = new Ink();
  const pen = { ink, random: seededRandom(seed + 6) };
  const grain = makeGrain(seed + 7);
  const free = new FreeGround(width, height);
  const pixelAt = (x: number, y: number) =>
    clamp(Math.floor(y), 0, height - 1) * width + clamp(Math.floor(x), 0, width - 1);
  const shoreAt = (x: number, y: number) => shore[pixelAt(x, y)]!;
  const colourAt = (x: number, y: number): Rgb => {
    const k = pixelAt(x, y) * 3;
    return [ground[k]!, ground[k + 1]!, ground[k + 2]!];
  };

  drawRose(ink, sheet, shoreAt);
  for (const river of riversOf(sheet, world)) {
    const course = bends(river, shoreAt, unit, grain);
    for (const { x, y } of course) free.take(x, y, 9 * unit);
    drawRiver(ink, course, unit);
  }
  for (const { at, kind } of world.settlements) {
    free.take(at[0], at[1] - 8 * unit, KEPT_FREE[kind] * unit);
    houses(pen, ...at, kind, unit);
  }
  grow({ sheet, lands, pen, grain, free, shoreAt, colourAt });
  return ink;
}
