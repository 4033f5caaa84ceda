import type { Screen } from '@renderer/shell/screen';

export const combatScreen: Screen = {
  title: 'Fight',
  backLabel: 'the fight',
  mode: 'prep',
  views: [],
};
