import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Getting started',
  backLabel: 'getting started',
  mode: 'prep',
};
