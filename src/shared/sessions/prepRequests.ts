import { request } from '@shared/basics/contract';
import { Id, RowStatus } from '@shared/basics/schemas';
import { EntityType } from '@shared/store/cardTypes';
import { PrepKind } from '@shared/store/sessionKinds';
import { z } from 'zod';
import { SessionNumber } from './logRequests';
import {
  PrepItemFields,
  PrepPatch,
  type PrepScreenView,
  type PrepSheets,
  type PrepView,
  type SceneListEntry,
} from './prep';

const LineOnSheet = z.object({ id: Id, prepId: Id });

export const prepRequests = {
  'prep:sheets': request().answers<PrepSheets>(),
  'prep:screen': request().answers<PrepScreenView>(),
  /** The sheet for that session, else the one to show now; null when there is none. */
  'prep:view': request(z.object({ number: SessionNumber.optional() })).answers<PrepView | null>(),
  /** Answers the id of the sheet for that session, which may be there already. */
  'prep:create': request(z.object({ number: SessionNumber })).answers<string>(),
  /** Copies a sheet to the next free number, which it answers. */
  'prep:saveAs': request(z.object({ id: Id })).answers<number>(),
  'prep:update': request(z.object({ id: Id, patch: PrepPatch })),
  'prep:setStatus': request(z.object({ id: Id, status: RowStatus })),
  /** Dates the sheet of that session, which is started if need be. */
  'session:setDate': request(z.object({ sessionId: Id, date: z.iso.date().nullable() })),
  /** Brings what the last sheet left open; answers how many threads. */
  'prep:bringThreads': request(z.object({ prepId: Id })).answers<number>(),
  /** Answers the id of the new card. */
  'prep:makeCard': request(z.object({ itemId: Id, type: EntityType })).answers<string>(),
  /** Gives each scene an equal share of the evening. */
  'prep:spread': request(z.object({ prepId: Id })),
  'prep:rollNames': request(z.object({ count: z.int().min(1).max(20) })).answers<string[]>(),
  /** Answers the new line's id. */
  'prepItem:add': request(
    z.object({ prepId: Id, kind: PrepKind, fields: PrepItemFields.optional() }),
  ).answers<string>(),
  'prepItem:update': request(z.object({ id: Id, patch: PrepItemFields })),
  'prepItem:move': request(z.object({ id: Id, direction: z.literal([-1, 1]) })),
  /** Ticks a line; `log: false` keeps it out of the session log, `archive` takes a scene off the lists. */
  'prepItem:done': request(
    z.object({
      id: Id,
      done: z.boolean(),
      log: z.boolean().optional(),
      archive: z.boolean().optional(),
    }),
  ),
  'prepItem:setStatus': request(z.object({ id: Id, status: RowStatus })),

  /** The scenes of all sheets, by sheet and name. */
  'scene:list': request().answers<SceneListEntry[]>(),
  'scene:move': request(LineOnSheet),
  /** Plans a scene once more; answers the copy's id. */
  'scene:copy': request(LineOnSheet).answers<string>(),
  'scene:archive': request(z.object({ id: Id, archived: z.boolean() })),
};
