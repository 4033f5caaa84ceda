import { ARRANGE_KEY, applyArrange } from './arrange';
import { applyGmWording, GM_KEY } from './gmWording';
import { movingWeatherOn, setMovingWeather } from './movingWeather';
import { applyLook, SKIN_KEY } from './skin';
import { onStoredElsewhere } from './storage';
import { applyZoom, readTextSize, textSizeKeys } from './textSize';

/** Dresses a new window as this computer's preferences say. */
export function startLook(): void {
  applyLook();
  applyArrange();
  applyZoom(readTextSize());
  if (!movingWeatherOn()) setMovingWeather(false);
  applyGmWording();
  document.addEventListener('keydown', textSizeKeys);

  onStoredElsewhere([SKIN_KEY], applyLook);
  onStoredElsewhere([ARRANGE_KEY], applyArrange);
  onStoredElsewhere([GM_KEY], applyGmWording);
}
