/*
 * What is kept on this computer and not in the campaign. A browser can refuse to store anything: then
 * a choice holds for this window only.
 */

const ACCOUNT = 'cv.account';

/** How the screens look is the same for everybody who uses this browser. */
const FOR_ALL = ['skin', 'arrange', 'gm', 'textSize', 'movingWeather', 'light', 'fullWeb'].map(
  (name) => `cv.${name}`,
);

/** The account that is signed in to the web site; none on a desktop. */
const storageAccount = accountBefore();

function accountBefore(): string | null {
  try {
    return localStorage.getItem(ACCOUNT);
  } catch {
    return null;
  }
}

/** Keeps apart what the accounts of a web site have in one browser. */
const userKey = (key: string): string =>
  storageAccount && !FOR_ALL.includes(key) ? `${storageAccount}|${key}` : key;

/**
 * Makes this browser read and write for that account. Much was read already when the page loaded, so
 * it has to be loaded again when the answer is false.
 */
export function keepFor(account: string): boolean {
  if (account === storageAccount) return true;
  try {
    localStorage.setItem(ACCOUNT, account);
    return false;
  } catch {
    return true; // it keeps nothing at all
  }
}

export function readPref(key: string): string | null {
  try {
    return localStorage.getItem(userKey(key));
  } catch {
    return null;
  }
}

export function writePref(key: string, value: string): void {
  try {
    localStorage.setItem(userKey(key), value);
  } catch {}
}

export function removePref(key: string): void {
  try {
    localStorage.removeItem(userKey(key));
  } catch {}
}

/** A JSON value; `fallback` when there is none, or none that can be read. */
export function readStored<T>(key: string, fallback: T): T {
  const text = readPref(key);
  if (text === null) return fallback;
  try {
    return JSON.parse(text) as T;
  } catch {
    return fallback;
  }
}

export const writeStored = (key: string, value: unknown): void =>
  writePref(key, JSON.stringify(value));

/** Another window of this browser has changed one of them. */
export function onStoredElsewhere(keys: readonly string[], readAgain: () => void): void {
  if (typeof window === 'undefined') return;
  const stored = keys.map(userKey);
  window.addEventListener('storage', ({ key }) => {
    if (key !== null && stored.includes(key)) readAgain();
  });
}
