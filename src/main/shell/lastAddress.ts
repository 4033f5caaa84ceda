import { readFileSync } from 'node:fs';
import path from 'node:path';
import { newAppHost } from './access';

export interface Address {
  /** The port of the last start, 0 for any. What the screens keep in the browser is kept under it. */
  port: number;
  /** The name under which the windows find the core. What they keep hangs on it, too. */
  appHost: string;
}

/**
 * Where the windows found the core last time; `ProfileStore` keeps it. The browser starts with it, so it
 * is read before the profile is: what checks that takes as long to load as all that comes before.
 */
export function lastAddress(userData: string): Address {
  const { port, appHost } = readProfile(userData);
  return {
    port: Number.isInteger(port) && port! >= 0 && port! <= 65_535 ? port! : 0,
    appHost: typeof appHost === 'string' && appHost !== '' ? appHost : newAppHost(),
  };
}

function readProfile(userData: string): Partial<Address> {
  try {
    return JSON.parse(readFileSync(path.join(userData, 'profile.json'), 'utf8')) ?? {};
  } catch {
    return {}; // missing at the first start; a damaged one is set aside when it is read for all else
  }
}
