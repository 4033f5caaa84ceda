import type { Screen } from '@renderer/shell/screen';

export const playersScreen: Screen = {
  title: 'Player preview',
  backLabel: 'player preview',
  mode: 'players',
  views: [],
};
