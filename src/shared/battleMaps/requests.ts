import { type RequestTable, request } from '@shared/basics/contract';
import { Name } from '@shared/basics/schemas';
import { PendingId, PicturePrompt } from '@shared/pictures/drawingRequests';
import { drawing } from '@shared/pictures/drawn';
import { StyleIds } from '@shared/pictures/styles';
import { FollowInput } from '@shared/places/follow';
import { MapFor } from '@shared/places/mapFor';
import { GRID_MAX, GRID_MIN, type MapInfo } from '@shared/places/maps';
import { z } from 'zod';
import type { BattleTime } from './options';

export const LONGEST_BLUEPRINT = 12_000;

const Side = z.int().min(GRID_MIN).max(GRID_MAX);

/** What is known of the moment: the map of a fight that nobody planned starts with it. */
export interface BattleMapContext {
  description: string;
  placeName: string | null;
  time: BattleTime;
}

interface ChosenPicture {
  /** Under the campaign's assets. */
  path: string;
  /** In pixels; null when it can't be told. */
  width: number | null;
  height: number | null;
}

export const battleMapsRequests = {
  'battlemap:context': request().answers<BattleMapContext>(),
  /** The picture fits its squares, whatever shapes the service draws in. */
  'battlemap:draw': drawing(
    z.object({
      /** Whom it is for, as in `mapKeyOf`: one drawing at a time. */
      key: z.string().max(200),
      name: Name,
      prompt: PicturePrompt,
      cols: Side,
      rows: Side,
      styleIds: StyleIds,
      smaller: z.boolean(),
      /** The plan as a picture, and in words. */
      blueprint: z
        .object({ png: z.string().max(4_000_000), text: z.string().max(LONGEST_BLUEPRINT) })
        .nullable(),
      /** A picture to draw after, in place of a plan. */
      follow: FollowInput.nullable(),
    }),
  ),
  /** It becomes a map of the campaign; until that is stored, its picture goes on waiting. */
  'battlemap:keep': request(
    z.object({
      pendingId: PendingId,
      name: Name,
      cols: Side,
      prompt: z.string().max(4000),
      source: z.string().max(300),
      gridShown: z.boolean(),
      /** Who gets the map, in the same step. */
      whom: MapFor.optional(),
    }),
  ).answers<MapInfo>(),
  /** Asks for a picture to draw after; null when none was chosen. */
  'battlemap:choosePicture': request().answers<ChosenPicture | null>(),
} satisfies RequestTable;
