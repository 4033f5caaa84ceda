import type { Screen } from '@renderer/shell/screen';

export const liveScreen: Screen = {
  title: 'Live desk',
  backLabel: 'the live desk',
  mode: 'live',
  views: [],
};
