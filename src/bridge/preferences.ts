import type { Connection } from './connection';

/**
 * The browser keeps the look of the screens under their address, and the port in that can change.
 * So the core holds a copy, and a browser that knows nothing yet starts with it. No other window is
 * sent it: names of cards are among what is kept, and one of the windows is for the players.
 */
export function keepPreferences(core: Connection): void {
  if (localStorage.length === 0) {
    for (const [key, value] of Object.entries(copyInCore())) localStorage.setItem(key, value);
    localStorage.setItem('cv-copied', ''); // also where there was nothing to copy: it needn't be asked again
  }
  addEventListener('pagehide', () => void core.ask('window:preferences', { ...localStorage }));
}

/** The next scripts of the page read the preferences at once, so they can't come later. */
function copyInCore(): Record<string, string> {
  const request = new XMLHttpRequest();
  request.open('GET', 'preferences', false);
  request.send();
  return JSON.parse(request.responseText);
}
