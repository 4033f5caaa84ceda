import { type RequestTable, request } from '@shared/shell/contract';
import { Id, Name } from '@shared/shell/schemas';
import { z } from 'zod';
import type { EncountersView } from './encounters';

export const combatRequests = {
  'encounters:view': request().answers<EncountersView>(),
  /** Answers the new card's id. Without a place it is where the party is; null is nowhere. */
  'encounter:create': request(z.object({ name: Name, locationId: Id.nullish() })).answers<string>(),
  /**
   * Puts an encounter on a prep sheet, else on the one of the session being played or prepared.
   * `added` is false when it is on that sheet already.
   */
  'encounter:toPrep': request(z.object({ id: Id, prepId: Id.optional() })).answers<{
    number: number;
    added: boolean;
  }>(),
} satisfies RequestTable;
