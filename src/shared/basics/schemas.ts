import { z } from 'zod';

/* Bounds that the request tables of every subsystem share. */

export const Id = z.uuid();
export const Name = z.string().trim().min(1).max(200);
/** "#rrggbb" */
export const COLOUR = /^#[0-9a-f]{6}$/i;
export const Colour = z.string().regex(COLOUR, 'not a colour');
export const Position = z.object({ x: z.number(), y: z.number() });
export type Position = z.infer<typeof Position>;
/** The last minute that a campaign can count. */
export const LAST_MINUTE = 1_000_000_000;
/** A campaign minute: whole minutes since Day 1, 00:00. */
export const Minute = z.int().min(0).max(LAST_MINUTE);

const ROW_STATUSES = ['active', 'defunct'] as const;
/** "defunct" is in History. */
export const RowStatus = z.enum(ROW_STATUSES);
export type RowStatus = z.infer<typeof RowStatus>;
