import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Library',
  backLabel: 'the library',
  rail: { icon: 'rail-library', label: 'Library' },
  mode: 'prep',
  load: () => import('./library/LibraryScreen').then((file) => file.LibraryScreen),
};
