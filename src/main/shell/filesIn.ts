import { lstatSync, realpathSync } from 'node:fs';
import { basename, dirname, isAbsolute, join, relative, resolve, sep } from 'node:path';

/**
 * The rule for paths on a web site: whoever signs in can ask for anything there, and has only what lies in
 * the account's folder. Answers where a path leads, through all links, and refuses what lies elsewhere.
 */
export const onlyIn =
  (home: string) =>
  (path: string): string => {
    const inside = relative(realpathSync.native(home), realPath(resolve(path)));
    if (isAbsolute(inside) || inside.split(sep)[0] === '..') throw new Error(NOT_YOURS);
    return join(home, inside);
  };

const NOT_YOURS = 'That file is not among yours. Choose it again';

/** What isn't there yet lies where its folder leads. */
function realPath(path: string): string {
  try {
    return realpathSync.native(path);
  } catch (cause) {
    // What is written to such a link comes to lie wherever it leads.
    if (isLink(path)) throw new Error(NOT_YOURS, { cause });
    return join(realPath(dirname(path)), basename(path));
  }
}

function isLink(path: string): boolean {
  try {
    return lstatSync(path).isSymbolicLink();
  } catch {
    return false; // nothing is there
  }
}
