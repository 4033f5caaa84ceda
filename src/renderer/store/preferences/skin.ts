import { usePreference } from './preference';
import { readPref, writePref } from './storage';

export const SKINS = {
  adventure: { label: 'Adventure UI', hint: 'Dark frame, aged parchment, red buttons' },
  desk: { label: 'Desk UI', hint: 'Wooden table, leather mat, tarot cards' },
};
export type Skin = keyof typeof SKINS;

export const SKIN_KEY = 'cv.skin';
const CHANGED = 'cv-look';

export const readSkin = (): Skin => (readPref(SKIN_KEY) === 'desk' ? 'desk' : 'adventure');

/** Dresses the page in the stored skin. */
export function applyLook(): void {
  document.documentElement.dataset.skin = readSkin();
  window.dispatchEvent(new Event(CHANGED));
}

function setSkin(skin: Skin): void {
  writePref(SKIN_KEY, skin);
  applyLook();
}

export const useSkin = () => [usePreference(CHANGED, readSkin), setSkin] as const;
