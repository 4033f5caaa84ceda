import type { Connection } from './connection';

declare global {
  /** The core's copy of what the screens keep in the browser; it stands before this script. */
  var cvPreferences: Record<string, string>;
}

/**
 * The browser keeps the look of the screens under their address, and the port in that can change.
 * So the core holds a copy, and a browser that knows nothing yet starts with it.
 */
export function keepPreferences(core: Connection): void {
  if (localStorage.length === 0) {
    for (const [key, value] of Object.entries(cvPreferences)) localStorage.setItem(key, value);
  }
  addEventListener('pagehide', () => void core.ask('window:preferences', { ...localStorage }));
}
