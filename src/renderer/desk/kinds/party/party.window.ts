import { z } from 'zod';
import { deskKind } from '../deskKind';
import { PartyWindow } from './PartyWindow';
import { ALL_FIELDS, FIRST_FIELDS } from './partyFields';
import { PARTY_SORTS } from './partyOrder';

export const kind = deskKind({
  title: 'The Party',
  fields: {
    shown: z.array(z.enum(ALL_FIELDS)).default(FIRST_FIELDS),
    sortBy: z.enum(PARTY_SORTS.map(({ value }) => value)).default('custom'),
    isDescending: z.boolean().default(false),
    order: z.array(z.string()).default([]),
  },
  Body: PartyWindow,
});
