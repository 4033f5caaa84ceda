import type { Screen } from '@renderer/shell/screen';

export const sheetScreen: Screen = {
  title: 'Card',
  backLabel: 'the previous card',
  litOnRail: 'board',
  mode: 'prep',
  views: ['sheet'],
  load: () => import('./sheet/SheetModule').then((file) => file.SheetScreen),
};
