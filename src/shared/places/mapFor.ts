import { Id } from '@shared/basics/schemas';
import { z } from 'zod';

/** Whom a battle map is drawn for. */
export const MapFor = z.discriminatedUnion('kind', [
  z.object({ kind: z.literal('encounter'), id: Id }),
  z.object({ kind: z.literal('floor'), id: Id, floorId: z.string().max(80) }),
  /** A fight that nobody planned. */
  z.object({ kind: z.literal('table') }),
]);
export type MapFor = z.infer<typeof MapFor>;

/** Tells the drawings apart that are under way or wait. */
export const mapKeyOf = (whom: MapFor): string => JSON.stringify(whom);

export const readMapKey = (key: string): MapFor => JSON.parse(key);
