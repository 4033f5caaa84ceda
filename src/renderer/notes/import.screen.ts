import type { Screen } from '@renderer/shell/screen';

export const importScreen: Screen = {
  title: 'Notes',
  backLabel: 'notes',
  rail: { icon: 'rail-notes', label: 'Notes' },
  mode: 'prep',
  views: [],
};
