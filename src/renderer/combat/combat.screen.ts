import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Fight',
  backLabel: 'the fight',
  litOnRail: 'encounters',
  mode: 'prep',
  load: () => import('./fight/CombatScreen').then((file) => file.CombatScreen),
};
