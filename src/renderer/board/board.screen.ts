import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Board',
  backLabel: 'the board',
  rail: { icon: 'rail-board', label: 'Board' },
  mode: 'prep',
  load: () => import('./BoardScreen').then((file) => file.BoardScreen),
};
