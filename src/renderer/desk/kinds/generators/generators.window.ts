import { useBoard } from '@renderer/store/useBoard';
import { deskKind } from '../deskKind';
import { RollTablesBody } from './RollTablesBody';

export const kind = deskKind({
  title: 'Roll tables',
  size: 'large',
  Body: RollTablesBody,
  popOut: () => useBoard.getState().query('window:popScreen', { screen: 'generators' }),
});
