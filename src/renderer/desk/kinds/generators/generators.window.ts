import { query } from '@renderer/store/useWindow';
import { deskKind } from '../deskKind';
import { RollTablesBody } from './RollTablesBody';

export const kind = deskKind({
  title: 'Roll tables',
  size: 'large',
  Body: RollTablesBody,
  popOut: () => query('window:popScreen', { screen: 'generators' }),
});
