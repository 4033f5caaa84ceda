import type { Screen } from '@renderer/shell/screen';

export const deskScreen: Screen = {
  title: 'Desk',
  backLabel: 'the desk',
  rail: { icon: 'rail-desk', label: 'Desk' },
  mode: 'prep',
  views: ['desk'],
  load: () => import('./DeskScreen').then((file) => file.DeskScreen),
};
