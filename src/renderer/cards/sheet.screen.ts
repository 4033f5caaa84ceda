import type { Screen } from '@renderer/store/screens';

export const screen: Screen = {
  title: 'Card',
  backLabel: 'the previous card',
  litOnRail: 'board',
  mode: 'prep',
  load: () => import('./sheet/SheetModule').then((file) => file.SheetScreen),
};
