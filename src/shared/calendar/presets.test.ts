import { expect, test } from 'vitest';
import { climateOdds } from './climate';
import { yearLength } from './dates';
import { CalendarDef } from './definition';
import { CALENDAR_PRESETS, presetCalendar } from './presets';

test('the ready calendars hold their years and would be stored as they are', () => {
  const years = CALENDAR_PRESETS.map((def) => [def.preset, yearLength(def, 1493)]);
  expect(Object.fromEntries(years)).toEqual({
    gregorian: 365,
    harptos: 365,
    greyhawk: 364,
    galifar: 336,
    exandria: 328,
    krynn: 365,
    barovia: 365,
    plain: 360,
  });
  for (const def of CALENDAR_PRESETS) expect(CalendarDef.parse(def)).toEqual(def);
});

test('a preset is handed out as a copy', () => {
  presetCalendar('gregorian')!.months[0]!.name = 'Changed';
  expect(presetCalendar('gregorian')!.months[0]!.name).toBe('January');
  expect(presetCalendar('none')).toBeUndefined();
});

test('a season with a name of its own has the weather of spring', () => {
  expect(climateOdds('cold', [{ name: ' Fall ' }, { name: 'Monsoon' }])).toEqual([
    [15, 35, 15, 5, 25, 5],
    [20, 35, 15, 5, 20, 5],
  ]);
});
