import { usePreference } from './preference';
import { readPref, writePref } from './storage';

export const ARRANGE_KEY = 'cv.arrange';
const CHANGED = 'cv-look';

/** Whether boxes always show the buttons that fold and move them. */
const readArrange = (): boolean => readPref(ARRANGE_KEY) === 'on';

export function applyArrange(): void {
  document.documentElement.toggleAttribute('data-arrange', readArrange());
  window.dispatchEvent(new Event(CHANGED));
}

function setArrange(on: boolean): void {
  writePref(ARRANGE_KEY, on ? 'on' : 'off');
  applyArrange();
}

export const useArrange = () => [usePreference(CHANGED, readArrange), setArrange] as const;
