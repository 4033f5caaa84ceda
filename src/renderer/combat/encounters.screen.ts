import type { Screen } from '@renderer/shell/screen';

export const encountersScreen: Screen = {
  title: 'Encounters',
  backLabel: 'encounters',
  rail: { icon: 'rail-encounters', label: 'Encounters' },
  mode: 'prep',
  views: [],
};
