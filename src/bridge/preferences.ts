import type { Connection } from './connection';

/** Where the screens keep what would be lost in a crash: see src/renderer/store/typedCopies.ts. */
const TYPED = 'cv-typed';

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
  addEventListener('pagehide', () => {
    // What is being typed is stored as the window goes: the next browser has nothing to offer again.
    const { [TYPED]: _, ...preferences } = localStorage;
    void core.ask('window:preferences', preferences);
  });
}

/** The next scripts of the page read the preferences at once, so they can't come later. */
function copyInCore(): Record<string, string> {
  const request = new XMLHttpRequest();
  request.open('GET', 'preferences', false);
  request.send();
  return JSON.parse(request.responseText);
}
