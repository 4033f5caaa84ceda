import { useBoard } from '@renderer/store/useBoard';
import { deskKind } from '../deskKind';
import { EncountersWindow } from './EncountersWindow';

export const kind = deskKind({
  title: 'Encounters',
  Body: EncountersWindow,
  popOut: () => useBoard.getState().query('window:popScreen', { screen: 'encounters' }),
});
