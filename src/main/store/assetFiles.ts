import { join } from 'node:path';
import { kindAt } from '@main/basics/plainFile';
import type { Campaign } from '@main/campaign';
import { ASSETS_DIR } from '@shared/store/assets';
import { linkOut } from './linksOut';

export const assetFileOperations = {
  /** The full path of a file under `assets`; null when there is none or the path leads out. */
  assetFile(this: Campaign, path: string): string | null {
    const file = fileInside(join(this.folder, ASSETS_DIR), path);
    return file && kindAt(file) === 'file' && !linkOut(this.folder, join(ASSETS_DIR, path))
      ? file
      : null;
  },
};

/** The full path of the file or folder at `path` in another one; null when there is none or the path climbs out. */
export function fileInside(folder: string, path: string): string | null {
  const parts = path.split(/[/\\]/);
  if (path.includes(':') || path.includes('\0')) return null;
  if (parts.some((part) => /^\.{0,2}$/.test(part))) return null;
  const file = join(folder, ...parts);
  return kindAt(file) ? file : null;
}
