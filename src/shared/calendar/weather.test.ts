import { expect, test } from 'vitest';
import { WEATHER_KINDS } from './climate';
import { presetCalendar } from './presets';
import {
  hash01,
  pickWeather,
  rolledWeather,
  rollSpans,
  seasonOn,
  weatherAt,
  weatherSpansOn,
} from './weather';

const harptos = presetCalendar('harptos')!;
const spansOn = (day: number, reroll?: number) =>
  weatherSpansOn(harptos, {}, day, reroll).spans.map(({ from, type }) => `${from / 60} ${type}`);

test('every window and every start roll the same weather', () => {
  expect([hash01(0), hash01(1)]).toEqual([0.5733975800685585, 0.21433574031107128]);
  expect(rolledWeather(harptos, 0)).toBe('cloudy');
  expect(spansOn(0)).toEqual(['0 partly', '15 overcast']);
  expect(spansOn(0, 1)).toEqual(['0 overcast', '13 partly']);
  expect(spansOn(1)).toEqual(['0 overcast', '16 snow', '23 flurries']);
  expect(weatherSpansOn(presetCalendar('gregorian')!, {}, 0).spans).toHaveLength(1);
});

test('a date lies in the season that began last, over the turn of the year too', () => {
  const seasonName = (month: number, day: number) =>
    harptos.seasons[seasonOn(harptos, { year: 1492, month, day })]!.name;
  expect([seasonName(2, 18), seasonName(2, 19), seasonName(11, 30)]).toEqual([
    'Winter',
    'Spring',
    'Winter',
  ]);
  expect(seasonOn({ ...harptos, seasons: [] }, harptos.start)).toBe(-1);
});

test('weather without odds is clear', () => {
  expect(pickWeather(undefined, 0.5)).toBe('clear');
  expect(pickWeather([0, 0, 0, 0, 0, 0], 0.5)).toBe('clear');
  expect(pickWeather([0, 0, 0, 0, 0, 7], 0)).toBe('fog');
  expect(pickWeather([1, 1, 0, 0, 0, 0], 1)).toBe('cloudy');
});

test('every day that can be rolled is covered from midnight on, in order', () => {
  for (const kind of WEATHER_KINDS) {
    for (let seed = 0; seed < 2_000; seed++) {
      const spans = rollSpans(kind, (k) => hash01(seed * 31 + k));
      const isInOrder = spans.every(({ from }, i) =>
        i === 0 ? from === 0 : from > spans[i - 1]!.from,
      );
      if (!isInOrder) expect.fail(`${kind}: ${JSON.stringify(spans)}`);
    }
  }
});

test('what the DM set for a day replaces the roll', () => {
  const weather = {
    3: [
      { from: 840, type: 'hail' as const },
      { from: 0, type: 'lightRain' as const },
    ],
    '-1': 'storm' as const,
  };
  expect(weatherAt(harptos, weather, 3 * 1440 + 839)).toMatchObject({ type: 'lightRain' });
  expect(weatherAt(harptos, weather, 3 * 1440 + 840)).toMatchObject({
    type: 'hail',
    kind: 'storm',
  });
  expect(weatherSpansOn(harptos, weather, -1)).toEqual({
    spans: [{ from: 0, type: 'thunderstorm' }],
    set: true,
  });
});
