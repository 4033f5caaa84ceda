import type { Screen } from '@renderer/shell/screen';

export const calendarScreen: Screen = {
  title: 'Calendar',
  backLabel: 'the calendar',
  rail: { icon: 'rail-calendar', label: 'Calendar' },
  mode: 'prep',
  views: [],
};
