import { request } from '@shared/shell/contract';
import { Id, RowStatus } from '@shared/shell/schemas';
import { PrepKind } from '@shared/store/sessionKinds';
import { z } from 'zod';
import { SessionNumber } from './logRequests';
import { PrepItemFields } from './prep';

export const prepRequests = {
  /** Answers the id of the sheet for that session, which may be there already. */
  'prep:create': request(z.object({ number: SessionNumber })).answers<string>(),
  'prep:setStatus': request(z.object({ id: Id, status: RowStatus })),
  /** Answers the new line's id. */
  'prepItem:add': request(
    z.object({ prepId: Id, kind: PrepKind, fields: PrepItemFields.optional() }),
  ).answers<string>(),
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
};
