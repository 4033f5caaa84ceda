import { presetCalendar } from '@shared/calendar/presets';
import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';
import { eventNotices, noticeText, withNotices } from './eventNotices';

const harptos = presetCalendar('harptos')!;
const h = (hour: number, minute = 0) => hour * 60 + minute;
const DAY = h(24);

test.each([
  { what: 'a start', moves: [h(9), h(13)], event: {}, told: ['Starting now · 12:30'] },
  { what: 'a start, but not twice', moves: [h(12, 30), h(13)], event: {}, told: [] },
  {
    what: 'a reminder',
    moves: [h(10, 30), h(11, 45)],
    event: { remindBefore: 60 },
    told: ['In 45 min · 12:30'],
  },
  {
    what: 'the start alone',
    moves: [h(10, 30), h(14)],
    event: { remindBefore: 60 },
    told: ['1 Hammer · 12:30'],
  },
  {
    what: 'a reminder without a start',
    moves: [h(10, 30), h(11, 30)],
    event: { remindBefore: 60, notify: false },
    told: ['In 1 h · 12:30'],
  },
  { what: 'nothing', moves: [h(9), h(13)], event: { notify: false }, told: [] },
  { what: 'nothing on the way back', moves: [h(13), h(9)], event: {}, told: [] },
  {
    what: 'the last market day of three weeks',
    moves: [h(9), h(9) + 30 * DAY],
    event: { repeat: 'weekly', allDay: true },
    told: ['21 Hammer'],
  },
] as const)('$what is told of an event at half past twelve', ({ moves, event, told }) => {
  const [previous, now] = moves;
  const notices = eventNotices(harptos, [anEvent({ start: h(12, 30), ...event })], previous, now);
  expect(notices.map((notice) => noticeText(harptos, notice, now))).toEqual(told);
});

test('after two months one note tells what lies ahead, what happened once, then the newest', () => {
  const now = 60 * DAY;
  const events = [
    anEvent({ id: 'market', start: 3 * DAY, repeat: 'weekly' }),
    anEvent({ id: 'bells', start: 5 * DAY, repeat: 'monthly' }),
    anEvent({ id: 'flood', start: 2 * DAY }),
    anEvent({ id: 'audit', start: 9 * DAY }),
    anEvent({ id: 'sails', start: now + h(2), remindBefore: h(3) }),
  ];
  const all = (previous: number, held = [] as ReturnType<typeof eventNotices>, to = now) =>
    withNotices(held, eventNotices(harptos, events, previous, to), to);
  const notices = all(0);
  const ids = (list: typeof notices) => list.map(({ event }) => event.id);
  expect(ids(notices)).toEqual(['sails', 'audit', 'flood', 'market', 'bells']);
  // What begins takes the place of its reminder, and the next market that of the last one.
  expect(ids(all(now, notices, now + 4 * DAY))).toEqual([
    'sails',
    'audit',
    'flood',
    'market',
    'bells',
  ]);
});
