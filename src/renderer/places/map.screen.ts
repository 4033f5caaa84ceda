import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Map',
  backLabel: 'the map',
  rail: { icon: 'rail-map', label: 'Map' },
  load: () => import('./MapScreen').then((file) => file.MapScreen),
};
