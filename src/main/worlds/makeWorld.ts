import type { PlaceShapeInput } from '@shared/places/requests';
import type { WorldOptions } from '@shared/worlds/world';
import { generateWorld } from './generateWorld';
import { paintWorld } from './paint/paintWorld';
import { encodePng } from './paint/png';

interface MadeWorld {
  png: Uint8Array;
  width: number;
  height: number;
  regions: PlaceShapeInput[];
}

interface WorldOrder {
  options: WorldOptions;
  /** The names that its places can't get, by `placeKey`. */
  taken: string[];
}

/** A world with its picture; it takes a second or two of computing. */
export async function makeWorld({ options, taken }: WorldOrder): Promise<MadeWorld> {
  const world = generateWorld(options, { taken });
  const { width, height, regions } = world;
  const pixels = await paintWorld(world, options.seed);
  return { png: encodePng(width, height, pixels), width, height, regions };
}
