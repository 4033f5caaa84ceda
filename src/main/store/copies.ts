import { constants, existsSync, mkdirSync, type Stats } from 'node:fs';
import { copyFile, link, mkdir, open, readdir, rename, rm, stat, utimes } from 'node:fs/promises';
import { basename, dirname, join, sep } from 'node:path';
import { copyFailure } from '@main/basics/failures';
import { replaceFile } from '@main/basics/replaceFile';
import { refuseWithoutRoom } from '@main/basics/room';
import type { Campaign } from '@main/campaign';
import { type Job, unseenJob } from '@main/jobs/job';
import type { BackupsView } from '@shared/store/storage';
import { backupName, backupTime, outdatedBackups } from './backupAges';
import { backupsOf, newestBackup } from './backupFolders';
import {
  BACKUPS_DIR,
  DATABASE_FILE,
  EXPORTS_DIR,
  eachFile,
  filesText,
  filesToCopy,
  OWNER_ONLY,
} from './campaignFiles';
import { linkOut, refuseLinkOut } from './linksOut';
import { makeFolder, ownFolder } from './ownFolder';

/** Why the last backup of a campaign could not be made. */
const problems = new WeakMap<Campaign, string>();

/** The half-made copies that are still being made: two backups can be, at the same time. */
const inTheMaking = new Set<string>();

/** From here on a copy takes long enough to be stopped in its middle. */
const LARGE_BYTES = 30_000_000;

export const copyOperations = {
  /** Copies the campaign into a dated folder under `backups`. Those that have served their time go then. */
  async backup(this: Campaign, job = unseenJob()): Promise<string> {
    try {
      const folder = newBackupFolder(this);
      await copyInto(this, folder, job, newestBackup(this.folder));
      await clearBackups(this);
      problems.delete(this);
      return folder;
    } catch (failure) {
      if (!job.signal.aborted) problems.set(this, (failure as Error).message);
      throw failure;
    }
  },

  /** The backups there are, and how the newest one fares. */
  backups(this: Campaign): BackupsView {
    return {
      backups: backupsOf(this.folder).map(({ folder, at }) => ({
        name: basename(folder),
        madeAt: at.toISOString(),
      })),
      problem: problems.get(this) ?? null,
    };
  },

  /** Copies the campaign into a new folder, to be opened there as another one. */
  async copyTo(this: Campaign, folder: string, job = unseenJob()): Promise<void> {
    if (existsSync(folder)) {
      throw new Error(`There is already a folder named ${basename(folder)} there`);
    }
    if (folder.startsWith(join(this.folder, sep))) {
      throw new Error('A copy can’t lie inside the campaign itself. Choose another folder.');
    }
    await copyInto(this, folder, job);
  },

  /** Packs the campaign into one ZIP file under `exports`, and answers that file. */
  async zip(this: Campaign, job = unseenJob()): Promise<string> {
    const name = basename(this.folder);
    const zip = join(this.folder, EXPORTS_DIR, `${name} ${backupName(new Date())}.zip`);
    const database = `${zip}.db.tmp`;
    refuseLinkOut(this.folder, EXPORTS_DIR);
    ownFolder(this.folder, EXPORTS_DIR);
    try {
      await this.copyDatabase(database, job).catch((cause) => {
        throw copyFailure(cause);
      });
      const files = (await filesOf(this)).map((path) => ({
        path: join(this.folder, path),
        inside: `${name}/${path.replaceAll(sep, '/')}`,
      }));
      files.unshift({ path: database, inside: `${name}/${DATABASE_FILE}` });
      const counted = await eachFile(files, async ({ path }) => ({
        path,
        stats: await found(path),
      }));
      await refuseWithoutRoom(dirname(zip), counted);
      await replaceFile(zip, (half) => job.worker('store:zip', { zip: half, files }));
      return zip;
    } finally {
      await rm(database, { force: true });
    }
  },
};

function backupsIn(campaign: Campaign): string {
  return join(campaign.folder, BACKUPS_DIR);
}

/** A copy has this name until everything is in it: a half-made one never passes for a whole. */
function half(folder: string): string {
  return `${folder}.tmp`;
}

/** Whether a copy, whole or half-made, has this folder already. */
export function isTaken(folder: string): boolean {
  return existsSync(folder) || existsSync(half(folder));
}

/** Taken at once, so that two backups within a second don't share a folder. */
function newBackupFolder(campaign: Campaign): string {
  const backups = ownFolder(campaign.folder, BACKUPS_DIR);
  const at = new Date();
  const folder = () => join(backups, backupName(at));
  while (isTaken(folder())) at.setSeconds(at.getSeconds() + 1);
  makeFolder(half(folder()));
  return folder();
}

/** Takes only what was made here. Backups on another disk may be there to stay. */
async function clearBackups(campaign: Campaign): Promise<void> {
  if (linkOut(campaign.folder, BACKUPS_DIR)) return;
  const outdated = outdatedBackups(backupsOf(campaign.folder), new Date());
  const abandoned = (await readdir(backupsIn(campaign)))
    .filter((name) => name.endsWith('.tmp') && backupTime(name.slice(0, -'.tmp'.length)))
    .map((name) => join(backupsIn(campaign), name))
    .filter((folder) => !inTheMaking.has(folder));
  for (const old of [...outdated.map((backup) => backup.folder), ...abandoned]) {
    await rm(old, { recursive: true, force: true });
  }
}

function copyInto(campaign: Campaign, folder: string, job: Job, lastCopy?: string): Promise<void> {
  return fillFolder(folder, async (half) => {
    await campaign.copyDatabase(join(half, DATABASE_FILE), job);
    await copyFiles(campaign.folder, half, await filesOf(campaign), job, lastCopy);
  });
}

/** What belongs in a copy. Names that aren't text can't be asked for, so those files are told of. */
async function filesOf(campaign: Campaign): Promise<string[]> {
  const files = await filesToCopy(campaign.folder);
  const unnamed = files.filter(
    (path) => path.includes('\uFFFD') && !existsSync(join(campaign.folder, path)),
  );
  if (unnamed.length === 0) return files;
  campaign.tell(
    `“${unnamed[0]}” in the campaign folder is in no copy and no backup, because its name holds signs that can’t be read. Rename the file.`,
  );
  return files.filter((path) => !unnamed.includes(path));
}

/** Makes a folder that is there only once everything is in it. */
export async function fillFolder(
  folder: string,
  fill: (half: string) => Promise<void>,
): Promise<void> {
  inTheMaking.add(half(folder));
  try {
    // Begun before anything waits: the campaign may be closed meanwhile.
    mkdirSync(half(folder), { recursive: true, mode: OWNER_ONLY });
    await fill(half(folder));
    await rename(half(folder), folder);
  } catch (cause) {
    await rm(half(folder), { recursive: true, force: true }).catch(() => {});
    throw copyFailure(cause);
  } finally {
    inTheMaking.delete(half(folder));
  }
}

export async function copyFiles(
  from: string,
  to: string,
  paths: string[],
  job: Job,
  lastCopy?: string,
): Promise<void> {
  let copied = 0;
  job.progress(filesText(0, paths.length), 0, paths.length);
  const files = await eachFile(paths, async (path) => {
    const now = await found(join(from, path));
    const last = lastCopy ? await found(join(lastCopy, path)) : null;
    const isSame = last?.size === now?.size && last?.mtime.getTime() === now?.mtime.getTime();
    return { path, stats: now, lastCopy: lastCopy && isSame ? join(lastCopy, path) : null };
  });
  await refuseWithoutRoom(
    to,
    files.filter((file) => !file.lastCopy),
  );
  await eachFile(files, async ({ path, stats, lastCopy }) => {
    job.signal.throwIfAborted();
    await mkdir(dirname(join(to, path)), { recursive: true });
    // Without, it was deleted since the list was made.
    if (stats) await copyOrShare(join(from, path), join(to, path), stats, job, lastCopy);
    copied++;
    job.progress(filesText(copied, paths.length), copied, paths.length);
  });
}

/**
 * Files that did not change since the last copy are shared with it, so a backup of gigabytes
 * of maps takes little room and time.
 */
async function copyOrShare(
  from: string,
  to: string,
  now: Stats,
  { signal }: Job,
  lastCopy: string | null,
): Promise<void> {
  if (lastCopy) {
    const isShared = await link(lastCopy, to).then(
      () => true,
      () => false, // Not every file system can.
    );
    if (isShared) return;
  }
  if (now.size < LARGE_BYTES) await copyFile(from, to, constants.COPYFILE_FICLONE);
  else await copyLarge(from, to, signal);
  await utimes(to, now.atime, now.mtime);
}

/** The system copies a file in one go, or lets it share the room of the other. Neither can be stopped. */
async function copyLarge(from: string, to: string, signal: AbortSignal): Promise<void> {
  const isShared = await copyFile(from, to, constants.COPYFILE_FICLONE_FORCE).then(
    () => true,
    () => false, // Not every file system can.
  );
  if (isShared) return;
  const [source, copy] = [await open(from), await open(to, 'w')];
  try {
    const part = Buffer.allocUnsafe(PART_BYTES);
    let at = 0;
    while (true) {
      signal.throwIfAborted();
      const { bytesRead } = await source.read(part, 0, part.length, at);
      if (bytesRead === 0) break;
      const bytes = part.subarray(0, bytesRead);
      if (!bytes.equals(EMPTY.subarray(0, bytesRead))) await copy.write(bytes, 0, bytesRead, at);
      at += bytesRead;
    }
    await copy.truncate(at);
  } finally {
    await Promise.all([source.close(), copy.close()]);
  }
}

const PART_BYTES = 4_000_000;
/** What was never written takes no room in the copy either. */
const EMPTY = Buffer.alloc(PART_BYTES);

const found = (path: string): Promise<Stats | null> => stat(path).catch(() => null);
