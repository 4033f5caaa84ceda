import { z } from 'zod';
import { deskKind } from '../deskKind';
import { PartyWindow } from './PartyWindow';
import { PARTY_SORTS } from './partyOrder';

export const kind = deskKind({
  title: 'The Party',
  fields: {
    sortBy: z.enum(PARTY_SORTS.map(({ value }) => value)).default('custom'),
    isDescending: z.boolean().default(false),
    order: z.array(z.string()).default([]),
  },
  Body: PartyWindow,
});
