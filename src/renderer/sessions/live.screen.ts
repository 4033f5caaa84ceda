import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Live desk',
  backLabel: 'the live desk',
  rail: { icon: 'rail-live', label: 'Live' },
  mode: 'live',
  load: () => import('./live/LiveScreen').then((file) => file.LiveScreen),
};
