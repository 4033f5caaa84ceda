import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';
import { whenToday } from './whenToday';

const TEN = 10 * 60;
const NOON = 12 * 60;

test.each([
  { clock: 9 * 60, end: NOON, when: '10:00', isPassed: false },
  { clock: 11 * 60, end: NOON, when: 'now', isPassed: false },
  { clock: 13 * 60, end: NOON, when: '10:00', isPassed: true },
  { clock: 11 * 60, end: null, when: '10:00', isPassed: true },
  { clock: 2 * 1440, end: 3 * 1440, when: 'now', isPassed: false },
])(
  'at minute $clock a market from 10 to $end is $when, over: $isPassed',
  ({ clock, end, ...is }) => {
    const event = anEvent({ start: TEN, end });
    const market = { event, startMin: TEN, startDay: 0, endDay: 0 };
    expect(whenToday(market, clock)).toEqual(is);
  },
);
