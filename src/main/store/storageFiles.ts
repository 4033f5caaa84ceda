import { statSync } from 'node:fs';
import { readdir, stat } from 'node:fs/promises';
import { basename, join, sep } from 'node:path';
import type { Campaign } from '@main/campaign';
import { ASSETS_DIR, PENDING_DIR } from '@shared/store/assets';
import type { ExportedFile, StoredFile } from '@shared/store/storage';
import type { StoragePlace } from '@shared/store/storageRequests';
import { fileInside } from './assetFiles';
import { backupTime } from './backupAges';
import { BACKUPS_DIR, EXPORTS_DIR, eachFile, filesIn } from './campaignFiles';
import { linkOut, refuseLinkOut } from './linksOut';
import { fileUsers } from './storageUsers';

export const storageFileOperations = {
  /** Every file under `assets` with what uses it. */
  async storedFiles(this: Campaign): Promise<StoredFile[]> {
    if (linkOut(this.folder, ASSETS_DIR)) return [];
    const assets = join(this.folder, ASSETS_DIR);
    const paths = (await filesIn(assets, '', [PENDING_DIR])).filter(isFinished);
    const usersOf = fileUsers(this);
    const files = await Promise.all(
      paths.map(async (path) => {
        const file = await stat(join(assets, path)).catch(() => null);
        if (!file) return []; // Deleted since the list was made.
        const stored = path.replaceAll(sep, '/');
        const changedAt = file.mtime.toISOString();
        return [{ path: stored, bytes: file.size, changedAt, users: usersOf(stored) }];
      }),
    );
    return files.flat();
  },

  /** What the game master took out of Corvane, newest first. */
  async exportedFiles(this: Campaign): Promise<ExportedFile[]> {
    const exports = join(this.folder, EXPORTS_DIR);
    const names = await readdir(exports).catch(() => []);
    const own = names.filter(
      (name) => isFinished(name) && !linkOut(this.folder, join(EXPORTS_DIR, name)),
    );
    const files = await Promise.all(own.map((name) => exportedFile(join(exports, name))));
    return files.flat().sort((a, b) => b.changedAt.localeCompare(a.changedAt));
  },

  /** Where a listed thing lies on this computer. Nothing else in the campaign can be reached so. */
  storedThing(this: Campaign, place: StoragePlace, path: string): string {
    const file = isListed[place](path) ? fileInside(join(this.folder, place), path) : null;
    if (file && place === BACKUPS_DIR) refuseLinkOut(join(this.folder, place), path);
    else if (file) refuseLinkOut(this.folder, join(place, path));
    const isFolder = file !== null && statSync(file).isDirectory();
    if (!file || (isFolder && place === 'assets')) throw new Error(`${path} is not there any more`);
    return file;
  },
};

const isListed: Record<StoragePlace, (path: string) => boolean> = {
  assets: (path) => path.split(/[/\\]/)[0] !== PENDING_DIR,
  backups: (path) => backupTime(path) !== null,
  exports: (path) => !/[/\\]/.test(path),
};

/** Half-written files and what the system hides are nobody's. */
const isFinished = (path: string): boolean => !/^\.|\.tmp$/.test(basename(path));

async function exportedFile(path: string): Promise<ExportedFile[]> {
  const found = await stat(path).catch(() => null);
  if (!found) return [];
  const inside = found.isDirectory() ? await filesIn(path, '') : [];
  const sizes = await eachFile(
    inside,
    async (file) => (await stat(join(path, file)).catch(() => null))?.size ?? 0,
  );
  return [
    {
      name: basename(path),
      isFolder: found.isDirectory(),
      changedAt: found.mtime.toISOString(),
      bytes: found.isDirectory() ? sizes.reduce((sum, size) => sum + size, 0) : found.size,
    },
  ];
}
