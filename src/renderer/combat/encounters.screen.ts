import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Encounters',
  backLabel: 'encounters',
  rail: { icon: 'rail-encounters', label: 'Encounters' },
  mode: 'prep',
  load: () => import('./encounters/EncountersScreen').then((file) => file.EncountersScreen),
};
