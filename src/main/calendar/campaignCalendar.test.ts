import { formatDate } from '@shared/calendar/dates';
import type { CalendarDef } from '@shared/calendar/definition';
import { presetCalendar } from '@shared/calendar/presets';
import { expect, test } from 'vitest';
import { campaignCalendar } from './campaignCalendar';

const stored = (change: Partial<CalendarDef>) => ({ ...presetCalendar('plain')!, ...change });

test('a stored calendar is read with its texts trimmed, and the old moon offset no longer counts', () => {
  const [month] = stored({}).months;
  const read = campaignCalendar(stored({ months: [{ ...month!, name: '  Frost ' }] }), 3);
  expect(read.months[0]!.name).toBe('Frost');
  expect(read.moons).toEqual(stored({}).moons);
});

test.each([
  ['a name that is too long', stored({ name: 'x'.repeat(81) })],
  ['a seventh kind of weather', stored({ weather: [[1, 1, 1, 1, 1, 1, 1]] })],
  ['a week of 21 days', stored({ weekdays: Array(21).fill('Day') })],
  ['nothing', undefined],
])('%s gives way to the default calendar as a whole', (_, value) => {
  expect(campaignCalendar(value, undefined)).toEqual(presetCalendar('harptos'));
});

test('an older campaign keeps the nights of its full moon', () => {
  const def = campaignCalendar(undefined, 3);
  const [moon] = def.moons;
  expect(moon).toMatchObject({ name: 'Selûne', cycle: 29.5, manual: true });
  expect(formatDate(def, moon!.full)).toBe('28 Nightal 1491 DR');
});
