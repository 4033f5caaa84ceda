import type { CalEvent } from '@shared/calendar/events';
import type { CardKey } from './index';
import type { When } from './story';

/** Without a time it lasts all day. */
interface ExampleEvent
  extends Pick<CalEvent, 'title' | 'colour'>,
    Partial<Pick<CalEvent, 'notes' | 'repeat' | 'known' | 'remindBefore'>> {
  on: When | number;
  until?: When;
  minute?: number;
  cards?: CardKey[];
}

export const events: ExampleEvent[] = [
  { title: 'Perrin turns nineteen', on: 2, colour: '#b8862b', cards: ['perrin'] },
  { title: 'Salt market', on: 6, repeat: 'weekly', known: true, colour: '#3f7a3a' },
  {
    title: 'The night Edrik drowned',
    on: [8, 22],
    repeat: 'yearly',
    colour: '#6b4f8f',
    cards: ['edrik', 'oriel'],
  },
  {
    title: 'Low tide at the stair',
    on: [14, 23],
    minute: 10,
    remindBefore: 60,
    notes:
      'Forty-two steps, not forty. The lamp on the last one goes out by itself, and Dunstan Pell is already halfway down.',
    colour: '#2f6f8f',
    cards: ['stair', 'dunstan'],
  },
  {
    title: 'Audit of the harbour',
    on: [18, 0],
    until: [19, 18],
    colour: '#5c6b73',
    cards: ['office'],
  },
  { title: 'Supper for the creditors', on: [22, 18], colour: '#7a3a5a', cards: ['marl'] },
  {
    title: 'The Patient Widow sails',
    on: [25, 6],
    minute: 30,
    known: true,
    colour: '#9c4f1f',
    cards: ['ysolde'],
  },
  {
    title: 'Oriel counts the bells',
    on: [27, 23],
    repeat: 'monthly',
    colour: '#6b4f8f',
    cards: ['oriel'],
  },
];
