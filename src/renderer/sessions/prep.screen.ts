import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Session Prep',
  backLabel: 'Session Prep',
  rail: { icon: 'rail-prep', label: 'Prep' },
  mode: 'prep',
  load: () => import('./prep/PrepScreen').then((file) => file.PrepScreen),
};
