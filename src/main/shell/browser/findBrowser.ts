import { accessSync, constants } from 'node:fs';
import path from 'node:path';
import { installedBrowsers } from '../system';

/** An installed browser of the Chromium family, or null. */
export function findBrowser(): string | null {
  return installedBrowsers().find(canRun) ?? null;
}

/** The folder in which the browser behind the windows keeps what it remembers. */
export const browserProfile = (userData: string) => path.join(userData, 'browser');

/** What every browser process of ours is started with. `profile` is a folder of its own. */
export function browserFlags(profile: string): string[] {
  const isRoot = process.getuid?.() === 0;
  return [
    `--user-data-dir=${profile}`,
    '--no-first-run',
    '--no-default-browser-check',
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-default-apps',
    '--disable-sync',
    // With the last of these every start compiles all scripts anew, in place of reading what the last one kept.
    '--disable-features=Translate,MediaRouter,BackgroundResourceFetch',
    '--password-store=basic',
    // The browser reports home by itself, the fields of our pages among other things. Nobody listens
    // there; pages of this computer are reached without a proxy.
    '--proxy-server=127.0.0.1:9',
    // Root cannot set up the sandbox, and is mostly in a container with little shared memory.
    ...(isRoot ? ['--no-sandbox', '--test-type', '--disable-dev-shm-usage'] : []),
  ];
}

function canRun(program: string): boolean {
  try {
    accessSync(program, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}
