import { query } from '@renderer/store/useWindow';
import { deskKind } from '../deskKind';
import { CalendarBox } from './CalendarBox';

export const kind = deskKind({
  title: 'Calendar',
  Body: CalendarBox,
  popOut: () => query('window:popScreen', { screen: 'calendar' }),
});
