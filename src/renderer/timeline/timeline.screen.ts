import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Timeline',
  backLabel: 'the timeline',
  rail: { icon: 'rail-timeline', label: 'Timeline' },
  mode: 'prep',
  load: () => import('./TimelineScreen').then((file) => file.TimelineScreen),
};
