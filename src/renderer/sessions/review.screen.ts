import type { Screen } from '@renderer/shell/screen';

export const reviewScreen: Screen = {
  title: 'Review',
  backLabel: 'the review',
  mode: 'live',
  views: [],
};
