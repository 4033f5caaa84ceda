import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Desk',
  backLabel: 'the desk',
  rail: { icon: 'rail-desk', label: 'Desk' },
  mode: 'prep',
  load: () => import('./DeskScreen').then((file) => file.DeskScreen),
};
