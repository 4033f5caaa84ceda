import { useBoard } from '@renderer/store/useBoard';
import { deskKind } from '../deskKind';
import { CalendarBox } from './CalendarBox';

export const kind = deskKind({
  title: 'Calendar',
  Body: CalendarBox,
  popOut: () => useBoard.getState().query('window:popScreen', { screen: 'calendar' }),
});
