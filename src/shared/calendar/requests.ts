import { type RequestTable, request } from '@shared/basics/contract';
import { Id, Minute } from '@shared/basics/schemas';
import type { CardRef } from '@shared/cards/cards';
import { z } from 'zod';
import { WEATHER_KINDS } from './climate';
import { CalDate, CalendarDef } from './definition';
import { CalEvent } from './events';
import { type WeatherDays, WeatherSpan } from './weather';

/** What every window keeps of the calendar. */
export interface CalendarView {
  def: CalendarDef;
  /** There are evenings whose days keep their dates and their weather, whatever is changed. */
  isPlayed: boolean;
  /** Those that aren't in History. */
  events: readonly CalEvent[];
  /** The days whose weather the DM set; every other day's is rolled. */
  weather: WeatherDays;
  /** Phrases that are no dates, in small letters, by the card in whose texts they stand. */
  dateWordsOff: Record<string, string[]>;
  /** The storylines' acts, the first one first. */
  acts: readonly CalendarAct[];
  /** What an event can be linked to. */
  cards: readonly Pick<CardRef, 'id' | 'name' | 'type'>[];
  secrets: readonly { id: string; text: string }[];
  /** Numbered from 1 in the order in which they were made. */
  storylines: readonly { id: string; title: string; number: number }[];
}

/** An act of a storyline, as a beat on the calendar. */
export interface CalendarAct {
  id: string;
  storylineId: string;
  title: string;
  startMin: number;
  endMin: number;
  /** Its place in the storyline: 2 of "Act II". */
  number: number;
  storyTitle: string;
  /** The cards that are part of it. */
  cardIds: string[];
}

const StartMove = z.object({
  start: CalDate,
  /** What keeps its date instead of moving along. */
  keepActs: z.array(Id).max(5_000),
  keepEvents: z.array(z.string().min(1).max(64)).max(5_000),
  festivals: z.boolean(),
});
export type StartMove = z.infer<typeof StartMove>;

const Day = z.int().min(-1_000_000).max(1_000_000);
const YEAR_MIN = 525_600;
const TOO_FAR = 'the clock moves by at most a year at a time';

export const calendarRequests = {
  'calendar:view': request().answers<CalendarView>(),
  'calendar:set': request(
    z.object({ calendar: CalendarDef, label: z.string().trim().min(1).max(120).optional() }),
  ),
  /** The campaign starts on another date, and everything moves along. */
  'calendar:moveStart': request(StartMove),
  'calendar:saveEvent': request(
    CalEvent.omit({ status: true }).refine(({ start, end }) => end === null || start <= end, {
      path: ['end'],
      message: 'it lies before the start',
    }),
  ),
  'calendar:setEventRemoved': request(
    z.object({ id: z.string().min(1).max(64), removed: z.boolean() }),
  ),
  'calendar:setMoonRemoved': request(
    z.object({ index: z.int().min(0).max(19), removed: z.boolean() }),
  ),
  'calendar:setWeather': request(z.object({ day: Day, kind: z.enum(WEATHER_KINDS).nullable() })),
  'calendar:setWeatherSpans': request(
    z.object({ day: Day, spans: z.array(WeatherSpan).max(48).nullable() }),
  ),
  'calendar:dateWordOff': request(
    z.object({ entityId: Id, phrase: z.string().trim().min(1).max(200) }),
  ),
  /** The game master has read what every window tells of events, by the clock as it stands. */
  'calendar:noticesRead': request(z.object({ clockMin: Minute })),
  'clock:set': request(z.object({ minutes: Minute })),
  /** Answers the new campaign minute; the clock never goes below 0. */
  'clock:shift': request(
    z.object({ minutes: z.int().min(-YEAR_MIN, TOO_FAR).max(YEAR_MIN, TOO_FAR) }),
  ).answers<number>(),
} satisfies RequestTable;
