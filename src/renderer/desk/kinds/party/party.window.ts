import { z } from 'zod';
import { deskKind } from '../deskKind';
import { PartyWindow } from './PartyWindow';
import { PARTY_FIELDS } from './partyFields';
import { NAME_FORMS } from './partyNames';
import { PARTY_SORTS } from './partyOrder';

const values = <Value extends string>(choices: readonly { value: Value }[]) =>
  z.enum(choices.map(({ value }) => value));

export const kind = deskKind({
  title: 'The Party',
  fields: {
    /** What was chosen for the rows; all else is as at first. */
    partyShow: z.partialRecord(values(PARTY_FIELDS), z.boolean()).default({}),
    partyName: values(NAME_FORMS).default('full'),
    partySort: z
      .object({ by: values(PARTY_SORTS), desc: z.boolean().default(false) })
      .default({ by: 'custom', desc: false }),
    partyOrder: z.array(z.string()).default([]),
  },
  ofCampaign: ['partyOrder'],
  Body: PartyWindow,
});
