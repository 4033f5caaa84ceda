import { request } from '@shared/shell/contract';
import { Id, Name } from '@shared/shell/schemas';
import { z } from 'zod';
import type { TravelEstimate, TripView } from './travel';

const MapPoint = z.tuple([z.number(), z.number()]).readonly();
const Spot = z.object({ x: z.number(), y: z.number() });
/** Rounded, and held at what a trip may take. */
const Minutes = z.number().min(0);

export const PartyMove = Spot.extend({
  mapId: Id,
  minutes: Minutes,
  /** The points drawn between the party and where it goes. */
  path: z.array(MapPoint).max(500).optional(),
  /** At once: no time passes. */
  teleport: z.boolean().optional(),
});
export type PartyMove = z.infer<typeof PartyMove>;

export const PcMove = Spot.partial().extend({
  entityId: Id,
  mapId: Id,
  /** Back with the party. */
  joined: z.boolean().optional(),
});
export type PcMove = z.infer<typeof PcMove>;

export const GroupPatch = z
  .object({
    name: Name,
    colour: z.string().regex(/^#[0-9a-f]{6}$/i),
    /** To History, or back. */
    removed: z.boolean(),
  })
  .partial();
export type GroupPatch = z.infer<typeof GroupPatch>;

export const travelRequests = {
  /** How far a point is from the party, or from a group; nothing is stored. */
  'party:estimate': request(
    Spot.extend({ mapId: Id, groupId: Id.optional() }),
  ).answers<TravelEstimate>(),
  'party:move': request(PartyMove),
  /** To the middle of the map without a point. No time passes. */
  'party:toMap': request(Spot.partial().extend({ mapId: Id })),
  /** Ends the trip under way where the party is now. */
  'party:stop': request(z.object({ mapId: Id })),
  'pc:move': request(PcMove),

  /** Answers the group's id. */
  'group:add': request(Spot.extend({ mapId: Id, name: Name })).answers<string>(),
  'group:update': request(GroupPatch.extend({ groupId: Id })),
  'group:move': request(Spot.extend({ groupId: Id, minutes: Minutes })),

  /** Every trip on a map, the oldest first, those in History too. */
  'trips:view': request(z.object({ mapId: Id })).answers<TripView[]>(),
  'trip:update': request(z.object({ tripId: Id, name: Name })),
  'trip:remove': request(z.object({ tripIds: z.array(Id).min(1).max(500), removed: z.boolean() })),
  /** Moves a stop of a trip; `index` counts its stops from 0. */
  'trip:movePoint': request(Spot.extend({ tripId: Id, index: z.int().min(0).max(100_000) })),
};
