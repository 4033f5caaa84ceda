import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Fight',
  backLabel: 'the fight',
  mode: 'prep',
};
