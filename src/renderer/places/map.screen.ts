import type { Screen } from '@renderer/shell/screen';

export const mapScreen: Screen = {
  title: 'Map',
  backLabel: 'the map',
  rail: { icon: 'rail-map', label: 'Map' },
  views: ['desk'],
};
