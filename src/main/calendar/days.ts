import type { Campaign } from '@main/campaign';
import type { WeatherKind } from '@shared/calendar/climate';
import { formatDay } from '@shared/calendar/dates';
import { WeatherDays, type WeatherSpan } from '@shared/calendar/weather';
import { z } from 'zod';
import { readSettings } from './storedSettings';

/** What the game master has said about single days, and about words that are no dates. */
export const dayOperations = {
  /** The days whose weather was set by hand. */
  weatherDays(this: Campaign): WeatherDays {
    return readSettings(this, ['weather_days'], readWeatherDays);
  },

  /** One kind of weather for the whole day; without one it is rolled again. */
  setWeather(this: Campaign, day: number, kind: WeatherKind | null): void {
    storeWeather(this, day, kind);
  },

  /** The day's weather from midnight on; without spans it is rolled again. */
  setWeatherSpans(this: Campaign, day: number, spans: WeatherSpan[] | null): void {
    const [first, ...later] = (spans ?? []).toSorted((a, b) => a.from - b.from);
    storeWeather(this, day, first ? [{ ...first, from: 0 }, ...later] : null);
  },

  /** The phrases that are no dates, by the card in whose texts they stand. */
  dateWordsOff(this: Campaign): Record<string, string[]> {
    return readSettings(this, ['date_words_off'], readDateWordsOff);
  },

  setDateWordOff(this: Campaign, entityId: string, phrase: string): void {
    const off = this.dateWordsOff();
    const word = phrase.trim();
    const phrases = new Set(off[entityId]).add(word.toLowerCase());
    this.setSetting(
      'date_words_off',
      { ...off, [entityId]: [...phrases] },
      `“${word}” is not a date`,
    );
  },
};

function storeWeather(campaign: Campaign, day: number, weather: WeatherDays[string] | null): void {
  const { [day]: _, ...others } = campaign.weatherDays();
  const date = formatDay(campaign.calendar(), day);
  campaign.setSetting(
    'weather_days',
    weather ? { ...others, [day]: weather } : others,
    weather ? `Set the weather on ${date}` : `Weather on ${date} back to rolled`,
  );
}

const readWeatherDays = readEach(WeatherDays.valueType);
const readDateWordsOff = readEach(z.array(z.string()));

/** Reads a map, without the entries that don't read. */
function readEach<T>(schema: z.ZodType<T>): (stored: unknown) => Record<string, T> {
  return (stored) => {
    if (typeof stored !== 'object' || stored === null || Array.isArray(stored)) return {};
    const entries = Object.entries(stored).flatMap(([key, value]) => {
      const read = schema.safeParse(value);
      return read.success ? [[key, read.data] as const] : [];
    });
    return Object.fromEntries(entries);
  };
}
