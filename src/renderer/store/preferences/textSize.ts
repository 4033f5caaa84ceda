import { usePreference } from './preference';
import { readPref, writePref } from './storage';

/** Percent of the usual size. */
export const TEXT_SIZES = [
  50, 60, 70, 80, 90, 100, 110, 120, 130, 140, 150, 160, 170, 180, 190, 200,
];

const KEY = 'cv.textSize';
const CHANGED = 'cv-text-size';

const knownSize = (percent: number): number => (TEXT_SIZES.includes(percent) ? percent : 100);

export const readTextSize = (): number => knownSize(Number(readPref(KEY)));

/** In any other browser the DM zooms with that browser's own keys. */
export const canSetTextSize = (): boolean => window.corvane.setZoom !== undefined;

/** Everything in the window gets bigger or smaller together. */
export const applyZoom = (percent: number): void => window.corvane.setZoom?.(percent / 100);

export function setTextSize(percent: number): void {
  const size = knownSize(percent);
  writePref(KEY, String(size));
  applyZoom(size);
  window.dispatchEvent(new CustomEvent(CHANGED, { detail: size }));
}

/** The size that lies `step` sizes from the current one, or the last on that side. */
export function stepTextSize(current: number, step: number): void {
  const at = TEXT_SIZES.indexOf(current) + step;
  setTextSize(TEXT_SIZES[Math.max(0, Math.min(at, TEXT_SIZES.length - 1))]!);
}

/** The keys that zoom a browser set the text size: of all windows, and the next time too. */
export function textSizeKeys(event: KeyboardEvent): void {
  const isCommand = (event.ctrlKey || event.metaKey) && !event.altKey;
  const step = { '+': 1, '=': 1, '-': -1, '0': 0 }[event.key];
  if (!isCommand || step === undefined || !canSetTextSize()) return;
  event.preventDefault();
  if (step === 0) setTextSize(100);
  else stepTextSize(readTextSize(), step);
}

export const useTextSize = (): number => usePreference(CHANGED, readTextSize);
