import type { Screen } from '@renderer/shell/screen';

export const libraryScreen: Screen = {
  title: 'Library',
  backLabel: 'the library',
  rail: { icon: 'rail-library', label: 'Library' },
  mode: 'prep',
  views: [],
};
