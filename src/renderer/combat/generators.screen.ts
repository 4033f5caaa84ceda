import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Roll tables',
  backLabel: 'Roll tables',
  rail: { icon: 'rail-roll', label: 'Tables' },
  load: () => import('./rollTables/GeneratorsScreen').then((file) => file.GeneratorsScreen),
};
