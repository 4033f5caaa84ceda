import { readPref, writePref } from './storage';

const KEY = 'cv.movingWeather';

/** Whether rain, snow and fog move in the pictures. */
export const movingWeatherOn = (): boolean => readPref(KEY) !== 'off';

export function setMovingWeather(on: boolean): void {
  writePref(KEY, on ? 'on' : 'off');
  document.documentElement.toggleAttribute('data-still', !on);
  window.dispatchEvent(new CustomEvent('cv-moving-weather', { detail: on }));
}
