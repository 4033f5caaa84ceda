import type { ScreenKey } from '@renderer/store/screens';
import type { FindEntry } from '@shared/store/findEntry';

/** A line of Find: something to go to, or something to do. */
export type PaletteItem = FindEntry | ScreenItem | ActionItem;

export interface ScreenItem {
  kind: 'screen';
  id: ScreenKey;
  name: string;
  detail: 'Go to';
}

export interface ActionItem {
  kind: 'action';
  id: string;
  name: string;
  detail: string;
  run: () => unknown;
}
