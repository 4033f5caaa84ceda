import { SURROUNDING_SETTINGS } from '@shared/calendar/surroundings/settings';
import { z } from 'zod';
import { deskKind } from '../deskKind';
import { SurroundingsWindow } from './SurroundingsWindow';

const Count = z.int().min(0).default(0);

export const kind = deskKind({
  title: 'Surroundings',
  fields: {
    /** What the DM chose in place of what the map says, and the party's place at that time. */
    setting: z.enum(SURROUNDING_SETTINGS).nullable().default(null),
    settingAt: z.string().default(''),
    /** How often other lines, and other weather, were asked for. */
    another: Count,
    tempRoll: Count,
  },
  ofCampaign: ['setting', 'settingAt'],
  Body: SurroundingsWindow,
});
