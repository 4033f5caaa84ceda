import os from 'node:os';
import path from 'node:path';

/** What differs between macOS, Windows and Linux. */

/** Where programs keep what belongs to one user of this computer. */
export function perUserFolder(): string {
  const home = os.homedir();
  const parent = {
    darwin: path.join(home, 'Library', 'Application Support'),
    win32: process.env.APPDATA ?? path.join(home, 'AppData', 'Roaming'),
  }[process.platform as string];
  return path.join(parent ?? process.env.XDG_CONFIG_HOME ?? path.join(home, '.config'), 'Corvane');
}
