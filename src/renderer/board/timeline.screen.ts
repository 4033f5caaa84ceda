import type { Screen } from '@renderer/shell/screen';

export const timelineScreen: Screen = {
  title: 'Timeline',
  backLabel: 'the timeline',
  rail: { icon: 'rail-timeline', label: 'Timeline' },
  mode: 'prep',
  views: ['timeline'],
  load: () => import('./timeline/TimelineScreen').then((file) => file.TimelineScreen),
};
