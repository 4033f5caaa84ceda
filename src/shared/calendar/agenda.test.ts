import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';
import { agenda } from './agenda';
import { CALENDAR_PRESETS } from './presets';

const DAY = 1440;
const TEN = 10 * 60;

test('the agenda tells what comes next, and each day once', () => {
  const events = [
    anEvent({ id: 'gone', start: 9 * 60 }),
    anEvent({ id: 'soon', title: 'Auction', start: 11 * 60 }),
    anEvent({ id: 'day', title: 'Fast', start: 0, allDay: true }),
    anEvent({ id: 'far', start: 500 * DAY }),
  ];
  const act = { id: 'act', title: 'Fernholt burns', startMin: DAY + TEN };
  const acts = [act] as unknown as Parameters<typeof agenda>[0]['acts'];
  const def = CALENDAR_PRESETS[0]!;
  const lines = agenda({ def, events, acts }, TEN);
  expect(lines.map(({ title, when }) => `${title}: ${when}`)).toEqual([
    'Fast: Today · all day',
    'Auction: Today · 11:00',
    'Fernholt burns: Tomorrow · 10:00',
  ]);
  expect(lines.map(({ sign }) => sign?.number ?? null)).toEqual([1, null, 2]);

  const market = anEvent({ start: 2 * DAY + 60, end: 2 * DAY + 11 * 60 });
  const siege = anEvent({ start: 60, end: 5 * DAY });
  const running = [{ ...siege, allDay: true }, siege, market];
  expect(agenda({ def, events: running, acts: [] }, 2 * DAY + TEN)).toMatchObject([
    { day: 2, when: 'Now · all day' },
    { day: 2, when: 'Now · until 6 January' },
    { day: 2, when: 'Now · until 11:00' },
  ]);
});
