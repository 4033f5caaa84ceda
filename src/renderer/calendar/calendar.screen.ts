import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Calendar',
  backLabel: 'the calendar',
  rail: { icon: 'rail-calendar', label: 'Calendar' },
  mode: 'prep',
  load: () => import('./screen/CalendarScreen').then((file) => file.CalendarScreen),
};
