import { realpathSync } from 'node:fs';
import { isAbsolute, join, resolve, sep } from 'node:path';

/** What requests call places on this computer's disk. In a campaign they are relative. */
const PLACES = new Set(['path', 'paths', 'folder', 'parent']);
/** Corvane's own file dialog. A browser has another. */
const DIALOG = /^files:/;

/**
 * A website shows Corvane's pages to anybody who signs in, and what a page asks for can be made up. So
 * there the core is started with CV_FILES_IN: the folder with all that the account has. This tells
 * whether a request names anything else.
 */
export function leavesFolder(channel: string, input: unknown, home: string): boolean {
  return DIALOG.test(channel) || namesOther(input, realPath(home));
}

function namesOther(input: unknown, home: string, isPlace = false): boolean {
  if (typeof input === 'string') return isPlace && isAbsolute(input) && !isIn(home, input);
  if (typeof input !== 'object' || input === null) return false;
  if (Array.isArray(input)) return input.some((each) => namesOther(each, home, isPlace));
  return Object.entries(input).some(([key, value]) => namesOther(value, home, PLACES.has(key)));
}

function isIn(home: string, path: string): boolean {
  const place = realPath(path);
  return place === home || place.startsWith(join(home, sep));
}

/** Where links lead to. */
function realPath(path: string): string {
  try {
    return realpathSync.native(path);
  } catch {
    return resolve(path); // there is nothing to be read
  }
}
