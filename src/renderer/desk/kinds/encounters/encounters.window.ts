import { query } from '@renderer/store/useWindow';
import { deskKind } from '../deskKind';
import { EncountersWindow } from './EncountersWindow';

export const kind = deskKind({
  title: 'Encounters',
  Body: EncountersWindow,
  popOut: () => query('window:popScreen', { screen: 'encounters' }),
});
