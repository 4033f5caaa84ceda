import { question, Wish } from '@shared/ai/question';
import { type RequestTable, request } from '@shared/basics/contract';
import { Id, Name } from '@shared/basics/schemas';
import type { Started } from '@shared/jobs/job';
import { OutlineSend, PicturePrompt } from '@shared/pictures/drawingRequests';
import { drawing } from '@shared/pictures/drawn';
import { StyleIds } from '@shared/pictures/styles';
import type { MapInfo } from '@shared/places/maps';
import { PlaceShapeInput } from '@shared/places/requests';
import { z } from 'zod';
import { type WaitingWorld, WorldOptions } from './world';

export const worldsRequests = {
  /** Of several that are asked for, only the last one comes to wait. */
  'world:generate': request(WorldOptions).answers<Started<void>>(),
  /** The made world that waits to be kept. */
  'world:waiting': request().answers<WaitingWorld | null>(),
  /** Also ends the work on one that isn't there yet. */
  'world:discard': request(),
  /** It becomes the desk's map, and each place on it a region with its card. */
  'world:keep': request(
    z.object({
      pendingId: z.string().max(80),
      name: Name,
      widthKm: z.number().positive().max(200_000).nullable(),
    }),
  ).answers<MapInfo>(),
  /** Has an AI service draw a world. Its picture waits, and "world:keep" makes it a map without regions. */
  'world:draw': drawing(
    z.object({
      prompt: PicturePrompt,
      styleIds: StyleIds,
      smaller: z.boolean(),
      outline: OutlineSend.nullable(),
    }),
  ),
  /** Has an AI service look at a map; what it finds waits until it is added. */
  'world:findRegions': question(z.object({ mapId: Id, ask: Wish }), {
    /** `dropped`: how many outlines could not be read. */
    answer: z.object({ regions: z.array(PlaceShapeInput), dropped: z.number() }),
    size: { sent: 2200, received: 5000 },
  }),
  /** The places that have a card, by `placeKey`: whether they are on this map already. */
  'world:knownPlaces': request(z.object({ mapId: Id })).answers<Record<string, boolean>>(),
} satisfies RequestTable;
