import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Player preview',
  backLabel: 'player preview',
  mode: 'players',
  load: () => import('./players/PlayersScreen').then((file) => file.PlayersScreen),
};
