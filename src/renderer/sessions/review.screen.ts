import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Review',
  backLabel: 'the review',
  litOnRail: 'live',
  mode: 'live',
  load: () => import('./review/ReviewScreen').then((file) => file.ReviewScreen),
};
