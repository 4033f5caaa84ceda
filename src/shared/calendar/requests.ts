import { type RequestTable, request } from '@shared/shell/contract';
import { Minute } from '@shared/shell/schemas';
import { z } from 'zod';
import { CalendarDef } from './definition';
import type { WeatherDays } from './weather';

/** What every window keeps of the calendar. */
export interface CalendarView {
  def: CalendarDef;
  /** The days whose weather the DM set; every other day's is rolled. */
  weather: WeatherDays;
}

const YEAR_MIN = 525_600;
const TOO_FAR = 'the clock moves by at most a year at a time';

export const calendarRequests = {
  'calendar:view': request().answers<CalendarView>(),
  'calendar:set': request(
    z.object({ calendar: CalendarDef, label: z.string().trim().min(1).max(120).optional() }),
  ),
  'clock:set': request(z.object({ minutes: Minute })),
  /** Answers the new campaign minute; the clock never goes below 0. */
  'clock:shift': request(
    z.object({ minutes: z.int().min(-YEAR_MIN, TOO_FAR).max(YEAR_MIN, TOO_FAR) }),
  ).answers<number>(),
} satisfies RequestTable;
