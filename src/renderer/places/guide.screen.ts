import type { Screen } from '@renderer/shell/screen';

export const guideScreen: Screen = {
  title: 'Getting started',
  backLabel: 'getting started',
  mode: 'prep',
  views: [],
};
