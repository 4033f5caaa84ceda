import { counted } from '@shared/basics/counted';
import type { PlaceShapeInput } from '@shared/places/requests';
import { z } from 'zod';

export const WORLD_SIZES = ['small', 'medium', 'large'] as const;
export type WorldSize = (typeof WORLD_SIZES)[number];
export const WORLD_CLIMATES = ['cold', 'temperate', 'warm'] as const;
export type WorldClimate = (typeof WORLD_CLIMATES)[number];

export const MOST_SETTLEMENTS = 30;
export const LAND_SHARE = { least: 0.3, most: 0.75 };
export const MOST_SEED = 2 ** 31 - 1;

/** The same choices always give the same world. */
export const WorldOptions = z.object({
  seed: z.int().min(0).max(MOST_SEED),
  size: z.enum(WORLD_SIZES),
  /** The share of the world that may be land. */
  land: z.number().min(LAND_SHARE.least).max(LAND_SHARE.most),
  climate: z.enum(WORLD_CLIMATES),
  settlements: z.int().min(0).max(MOST_SETTLEMENTS),
});
export type WorldOptions = z.infer<typeof WorldOptions>;

/** A made world, whose picture waits until it is kept or thrown away. */
export interface WaitingWorld {
  options: WorldOptions;
  pendingId: string;
  url: string;
  width: number;
  height: number;
  regions: PlaceShapeInput[];
  source: string;
}

/** What its map says of who drew it. */
export const worldSource = ({ seed }: Pick<WorldOptions, 'seed'>): string =>
  `Corvane map maker (seed ${seed})`;

/** How wide a new world is, until the game master says otherwise. */
export const WORLD_SIZE_KM: Record<WorldSize, number> = { small: 1000, medium: 2400, large: 4800 };

/** "14 lands, 5 seas and lakes, 10 settlements" */
export function worldSummary(regions: readonly Pick<PlaceShapeInput, 'kind'>[]): string {
  const lands = regions.filter(({ kind }) => kind === 'region').length;
  const seas = regions.filter(({ kind }) => kind === 'sea').length;
  const waters = seas === 1 ? '1 sea' : `${seas} seas and lakes`;
  const settlements = counted(regions.length - lands - seas, 'settlement');
  return `${counted(lands, 'land')}, ${waters}, ${settlements}`;
}
