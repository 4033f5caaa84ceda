import { lstatSync, readdirSync, readlinkSync, realpathSync } from 'node:fs';
import { dirname, join, resolve, sep } from 'node:path';
import { ASSETS_DIR } from '@shared/store/assets';

/**
 * A campaign can come from anybody, and with links in its folder to files that are none of its own.
 * What lies behind such a link is neither shown nor changed nor deleted.
 */
interface LinkOut {
  /** The link, seen from the campaign's folder. */
  link: string;
  to: string;
}

/** The link that leads out of a campaign's folder on the way to this path in it, or null. */
export function linkOut(folder: string, path: string): LinkOut | null {
  const home = realpathSync.native(folder);
  const isOut = (to: string) => to !== home && !to.startsWith(join(home, sep));
  const whole = target(join(folder, path));
  if (whole !== null && !isOut(whole)) return null;

  let link = '';
  for (const part of path.split(/[/\\]/)) {
    link = join(link, part);
    const to = target(join(folder, link));
    if (to === null) return null; // so far there is nothing
    if (isOut(to)) return { link, to };
  }
  return null;
}

export function refuseLinkOut(folder: string, path: string): void {
  const out = linkOut(folder, path);
  if (out) throw new Error(aboutLinkOut(out));
}

/** What to tell of a campaign whose files lie elsewhere, as it opens; null for any other. */
export function filesElsewhere(folder: string): string | null {
  const places = [ASSETS_DIR, ...linksIn(folder, ASSETS_DIR)];
  const out = places.map((place) => linkOut(folder, place)).find((found) => found !== null);
  return out ? aboutLinkOut(out) : null;
}

function aboutLinkOut({ link, to }: LinkOut): string {
  return `“${link}” in the campaign folder is a link to ${to}. Corvane leaves alone what lies outside the campaign’s own folder. If you need a larger disk, move the whole campaign there.`;
}

function linksIn(folder: string, path: string): string[] {
  try {
    const entries = readdirSync(join(folder, path), { withFileTypes: true });
    return entries.filter((entry) => entry.isSymbolicLink()).map(({ name }) => join(path, name));
  } catch {
    return []; // no such folder
  }
}

/** Where a path really leads, also by a link to what isn't there yet; null when nothing is there. */
function target(path: string): string | null {
  try {
    return realpathSync.native(path);
  } catch {
    return isLink(path) ? resolve(dirname(path), readlinkSync(path)) : null;
  }
}

function isLink(path: string): boolean {
  try {
    return lstatSync(path).isSymbolicLink();
  } catch {
    return false;
  }
}
