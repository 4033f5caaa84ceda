import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Live desk',
  backLabel: 'the live desk',
  mode: 'live',
};
