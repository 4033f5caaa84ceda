import type { Screen } from '@renderer/shell/screen';

export const generatorsScreen: Screen = {
  title: 'Roll tables',
  backLabel: 'Roll tables',
  rail: { icon: 'rail-roll', label: 'Tables' },
  views: [],
};
