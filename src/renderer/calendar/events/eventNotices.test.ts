import { presetCalendar } from '@shared/calendar/presets';
import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';
import { eventNotices, withNotices } from './eventNotices';

const harptos = presetCalendar('harptos')!;
const h = (hour: number, minute = 0) => hour * 60 + minute;
const WEEK = 10 * 24 * 60;

test.each([
  { what: 'a start', moves: [h(9), h(13)], event: {}, told: [0] },
  { what: 'a start, but not twice', moves: [h(12), h(13)], event: {}, told: [] },
  { what: 'a reminder', moves: [h(10, 30), h(11, 15)], event: { remindBefore: 60 }, told: [60] },
  { what: 'the start alone', moves: [h(10, 30), h(13)], event: { remindBefore: 60 }, told: [0] },
  {
    what: 'a reminder without a start',
    moves: [h(10, 30), h(11, 15)],
    event: { remindBefore: 60, notify: false },
    told: [60],
  },
  { what: 'nothing', moves: [h(9), h(13)], event: { notify: false }, told: [] },
  { what: 'nothing on the way back', moves: [h(13), h(9)], event: {}, told: [] },
  {
    what: 'every market day of three weeks',
    moves: [h(9), h(9) + 3 * WEEK],
    event: { repeat: 'weekly' },
    told: [0, 0, 0],
  },
] as const)('$what is told of an event at noon', ({ moves, event, told }) => {
  const [previous, now] = moves;
  const notices = eventNotices(harptos, [anEvent({ start: h(12), ...event })], previous, now);
  expect(notices.map(({ before }) => before)).toEqual(told);
});

test('of eight notices the last six stay, the reminder of what lies ahead among them', () => {
  const events = [1, 2, 3, 4, 5, 6, 7].map((hour) => anEvent({ start: h(hour) }));
  const next = anEvent({ start: h(20), remindBefore: h(12) });
  const notices = eventNotices(harptos, [next, ...events], 0, h(9));
  expect(notices.map(({ startMin }) => startMin / 60)).toEqual([3, 4, 5, 6, 7, 20]);
});

test('an event that starts takes the place of its own reminder only', () => {
  const events = [12, 14].map((hour) =>
    anEvent({ id: `${hour}`, start: h(hour), remindBefore: 180 }),
  );
  const reminders = eventNotices(harptos, events, h(8), h(11, 30));
  const shown = withNotices(reminders, eventNotices(harptos, events, h(11, 30), h(13)));
  expect(shown.map(({ event, before }) => [event.id, before])).toEqual([
    ['14', 180],
    ['12', 0],
  ]);
});
