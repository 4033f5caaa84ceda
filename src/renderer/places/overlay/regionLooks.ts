import type { MenuItem } from '@renderer/kit';
import { type BoardPrefs, useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';

const REGION_LOOKS: Record<BoardPrefs['regionLook'], string> = {
  shaded: 'Shaded',
  borders: 'Borders',
  party: 'Party’s region only',
};

/** How regions look on every map of this computer. */
export function regionLookMenu(): MenuItem[] {
  const { regionLook, set } = useBoardPrefs.getState();
  return Object.entries(REGION_LOOKS).map(([look, label]) => ({
    label,
    checked: look === regionLook,
    onClick: () => set({ regionLook: look as BoardPrefs['regionLook'] }),
  }));
}
