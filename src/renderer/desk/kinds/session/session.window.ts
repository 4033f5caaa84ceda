import { query } from '@renderer/store/useWindow';
import { deskKind } from '../deskKind';
import { SessionPanel } from './SessionPanel';

export const kind = deskKind({
  title: 'Session Tracker',
  Body: SessionPanel,
  popOut: () => query('window:popScreen', { screen: 'prep' }),
});
