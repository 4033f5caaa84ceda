import { constants, createWriteStream, existsSync, mkdirSync } from 'node:fs';
import { copyFile, link, mkdir, readdir, rename, rm, stat, utimes } from 'node:fs/promises';
import { basename, dirname, join, sep } from 'node:path';
import { pipeline } from 'node:stream/promises';
import type { Campaign } from '@main/campaign';
import type { BackupsView } from '@shared/store/storage';
import { ZipFile } from 'yazl';
import { backupName, backupTime, outdatedBackups } from './backupAges';
import { backupsOf, newestBackup } from './backupFolders';
import {
  BACKUPS_DIR,
  DATABASE_FILE,
  EXPORTS_DIR,
  eachFile,
  filesToCopy,
  OWNER_ONLY,
} from './campaignFiles';
import { copyFailure } from './failures';
import { linkOut, refuseLinkOut } from './linksOut';
import { makeFolder, ownFolder } from './ownFolder';
import { replaceFile } from './replaceFile';

/** The copies being made, by the file or folder that each is still filling. */
const running = new Map<string, Promise<unknown>>();

/** Why the last backup of a campaign could not be made. */
const problems = new WeakMap<Campaign, string>();

/** Settles when no copy is being made any more: the program must not end before. */
export async function copiesFinished(): Promise<void> {
  while (running.size > 0) await Promise.allSettled(running.values());
}

/** Counts this as a copy that is being made at `path`, also when the campaign is closed meanwhile. */
export function untilFinished<T>(path: string, copy: Promise<T>): Promise<T> {
  const finished = copy.finally(() => running.delete(path));
  running.set(path, finished);
  return finished;
}

export const copyOperations = {
  /**
   * Copies the campaign into a dated folder under `backups`, in the background, and answers
   * that folder. Backups that have served their time go then.
   */
  async backup(this: Campaign): Promise<string> {
    try {
      const folder = newBackupFolder(this);
      await untilFinished(half(folder), fillBackup(this, folder));
      problems.delete(this);
      return folder;
    } catch (failure) {
      problems.set(this, (failure as Error).message);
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
      isRunning: isBackingUp(this),
      problem: problems.get(this) ?? null,
    };
  },

  /** Makes the day's first backup; null when there is one from today. */
  async backUpDaily(this: Campaign): Promise<string | null> {
    const today = new Date().toDateString();
    const isMade = backupsOf(this.folder).some(({ at }) => at.toDateString() === today);
    return isMade || isBackingUp(this) ? null : this.backup();
  },

  /** Copies the campaign into a new folder, to be opened there as another one. */
  async copyTo(this: Campaign, folder: string): Promise<void> {
    if (existsSync(folder)) {
      throw new Error(`There is already a folder named ${basename(folder)} there`);
    }
    if (folder.startsWith(join(this.folder, sep))) {
      throw new Error("A copy can't lie inside the campaign itself. Choose another folder.");
    }
    await copyInto(this, folder);
  },

  /** Packs the campaign into one ZIP file under `exports`, and answers that file. */
  zip(this: Campaign): Promise<string> {
    const name = `${basename(this.folder)} ${backupName(new Date())}.zip`;
    const file = join(this.folder, EXPORTS_DIR, name);
    // A double click asks for the same file twice.
    const begun = running.get(file) as Promise<string> | undefined;
    return begun ?? untilFinished(file, zipInto(this, file));
  },
};

async function zipInto(campaign: Campaign, file: string): Promise<string> {
  const name = basename(campaign.folder);
  const database = `${file}.db.tmp`;
  refuseLinkOut(campaign.folder, EXPORTS_DIR);
  ownFolder(campaign.folder, EXPORTS_DIR);
  try {
    await campaign.copyDatabase(database).catch((cause) => {
      throw copyFailure(cause);
    });
    const paths = await filesToCopy(campaign.folder);
    await replaceFile(file, (halfFile) => {
      const zip = new ZipFile();
      const output = createWriteStream(halfFile);
      zip.on('error', (failure) => output.destroy(failure));
      zip.addFile(database, `${name}/${DATABASE_FILE}`);
      for (const path of paths) {
        const inside = `${name}/${path.replaceAll(sep, '/')}`;
        zip.addFile(join(campaign.folder, path), inside, { compress: !PACKED.test(path) });
      }
      zip.end();
      return pipeline(zip.outputStream, output);
    });
    return file;
  } finally {
    await rm(database, { force: true });
  }
}

/** Files that are compressed already. */
const PACKED = /\.(png|jpe?g|jfif|webp|gif|docx|pdf|zip)$/i;

function backupsIn(campaign: Campaign): string {
  return join(campaign.folder, BACKUPS_DIR);
}

function isBackingUp(campaign: Campaign): boolean {
  return [...running.keys()].some((folder) => dirname(folder) === backupsIn(campaign));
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

async function fillBackup(campaign: Campaign, folder: string): Promise<string> {
  await copyInto(campaign, folder, newestBackup(campaign.folder));
  await clearBackups(campaign);
  return folder;
}

/** Takes only what was made here. Backups on another disk may be there to stay. */
async function clearBackups(campaign: Campaign): Promise<void> {
  if (linkOut(campaign.folder, BACKUPS_DIR)) return;
  const outdated = outdatedBackups(backupsOf(campaign.folder), new Date());
  const abandoned = (await readdir(backupsIn(campaign)))
    .filter((name) => name.endsWith('.tmp') && backupTime(name.slice(0, -'.tmp'.length)))
    .map((name) => join(backupsIn(campaign), name))
    .filter((path) => !running.has(path));
  for (const old of [...outdated.map((backup) => backup.folder), ...abandoned]) {
    await rm(old, { recursive: true, force: true });
  }
}

function copyInto(campaign: Campaign, folder: string, lastCopy?: string): Promise<void> {
  return fillFolder(folder, async (half) => {
    await campaign.copyDatabase(join(half, DATABASE_FILE));
    await copyFiles(campaign.folder, half, await filesToCopy(campaign.folder), lastCopy);
  });
}

/** Makes a folder that is there only once everything is in it. */
export async function fillFolder(
  folder: string,
  fill: (half: string) => Promise<void>,
): Promise<void> {
  try {
    // Begun before anything waits: the campaign may be closed meanwhile.
    mkdirSync(half(folder), { recursive: true, mode: OWNER_ONLY });
    await fill(half(folder));
    await rename(half(folder), folder);
  } catch (cause) {
    await rm(half(folder), { recursive: true, force: true }).catch(() => {});
    throw copyFailure(cause);
  }
}

export async function copyFiles(
  from: string,
  to: string,
  paths: string[],
  lastCopy?: string,
): Promise<void> {
  await eachFile(paths, async (path) => {
    await mkdir(dirname(join(to, path)), { recursive: true });
    await copyOrShare(join(from, path), join(to, path), lastCopy && join(lastCopy, path));
  });
}

/**
 * Files that did not change since the last copy are shared with it, so a backup of gigabytes
 * of maps takes little room and time.
 */
async function copyOrShare(from: string, to: string, lastCopy?: string): Promise<void> {
  const now = await stat(from).catch(() => null);
  if (!now) return; // Deleted since the list was made.
  const last = lastCopy ? await stat(lastCopy).catch(() => null) : null;
  if (last?.size === now.size && last.mtime.getTime() === now.mtime.getTime()) {
    const isShared = await link(lastCopy!, to).then(
      () => true,
      () => false, // Not every file system can.
    );
    if (isShared) return;
  }
  await copyFile(from, to, constants.COPYFILE_FICLONE);
  await utimes(to, now.atime, now.mtime);
}
