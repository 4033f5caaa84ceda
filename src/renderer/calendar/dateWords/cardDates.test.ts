import type { CalEvent } from '@shared/calendar/events';
import { presetCalendar } from '@shared/calendar/presets';
import type { CalendarView } from '@shared/calendar/requests';
import { anEvent } from '@tests/events';
import { expect, test } from 'vitest';
import { cardDates } from './cardDates';

const DAY = 1440;

test('a card has its own events by the day that counts now, and its acts', () => {
  const mira: CalEvent['links'] = [{ kind: 'card', id: 'mira' }];
  const events = [
    anEvent({ id: 'market', start: 3 * DAY, repeat: 'weekly', links: mira }),
    anEvent({ id: 'fire', start: -90 * DAY, links: mira }),
    anEvent({ id: 'feast', start: 14 * DAY, links: mira }),
    anEvent({ id: 'secret of that name', links: [{ kind: 'secret', id: 'mira' }] }),
  ];
  const acts = [
    { id: 'theft', cardIds: ['oriel', 'mira'] },
    { id: 'trial', cardIds: ['oriel'] },
  ];
  const calendar = { def: presetCalendar('harptos')!, events, acts } as unknown as CalendarView;

  const dates = cardDates(calendar, 'mira', 15);
  expect(dates.events.map(({ event, day }) => [event.id, day])).toEqual([
    ['fire', -90],
    ['feast', 14],
    ['market', 23], // every tenth day
  ]);
  expect(dates.beats.map(({ id }) => id)).toEqual(['theft']);
});
