import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Review',
  backLabel: 'the review',
  mode: 'live',
};
