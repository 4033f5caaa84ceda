import { useBoard } from '@renderer/store/useBoard';
import { deskKind } from '../deskKind';
import { SessionPanel } from './SessionPanel';

export const kind = deskKind({
  title: 'Session Tracker',
  Body: SessionPanel,
  popOut: () => useBoard.getState().query('window:popScreen', { screen: 'prep' }),
});
