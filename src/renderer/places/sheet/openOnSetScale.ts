import { useWindow } from '@renderer/store/useWindow';

let isAsked = false;

/** Shows the Map screen with the bar that sets the map's scale. */
export function openOnSetScale(): void {
  isAsked = true;
  void useWindow.getState().goTo('map');
}

/** Whether the Map screen opens with it; said once. */
export function takeScaleAsk(): boolean {
  const was = isAsked;
  isAsked = false;
  return was;
}
