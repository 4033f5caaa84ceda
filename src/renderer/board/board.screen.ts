import type { Screen } from '@renderer/shell/screen';

export const boardScreen: Screen = {
  title: 'Board',
  backLabel: 'the board',
  rail: { icon: 'rail-board', label: 'Board' },
  canPopOut: true,
  mode: 'prep',
  views: ['history'],
};
