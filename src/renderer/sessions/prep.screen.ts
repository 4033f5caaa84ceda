import type { Screen } from '@renderer/shell/screen';

export const prepScreen: Screen = {
  title: 'Session Prep',
  backLabel: 'Session Prep',
  rail: { icon: 'rail-prep', label: 'Prep' },
  mode: 'prep',
  views: [],
};
