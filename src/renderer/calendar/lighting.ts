import { usePreference } from '@renderer/store/preferences/preference';
import { readPref, writePref } from '@renderer/store/preferences/storage';
import { ambientLight } from '@shared/calendar/sky';

const KEY = 'cv.light';
const CHANGED = 'cv-lighting';

/** Whether the table follows the campaign's day and night, on this computer. */
const lightingOn = (): boolean => readPref(KEY) === 'on';

function setLighting(on: boolean): void {
  writePref(KEY, on ? 'on' : 'off');
  window.dispatchEvent(new Event(CHANGED));
}

export const useLighting = () => [usePreference(CHANGED, lightingOn), setLighting] as const;

/** Whether the table lies in candlelight at this campaign minute. */
export function useNight(minutes: number): boolean {
  const [isOn] = useLighting();
  return isOn && ambientLight(minutes).candlesLit;
}
