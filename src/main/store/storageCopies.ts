import { existsSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { basename, dirname, join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { unseenJob } from '@main/jobs/job';
import { ownPath } from '@shared/basics/filePath';
import { backupTime } from './backupAges';
import { BACKUPS_DIR, filesIn } from './campaignFiles';
import { CampaignStore } from './campaignStore';
import { copyFiles, fillFolder, isTaken } from './copies';

export const storageCopyOperations = {
  /** Copies the campaign into a folder of its own inside `parent`, and answers that folder. */
  async copyBeside(this: Campaign, parent: string, job = unseenJob()): Promise<string> {
    const folder = freeFolder(parent, basename(this.folder));
    await this.copyTo(folder, job);
    if (basename(folder) !== basename(this.folder)) await giveName(folder);
    return folder;
  },
};

/**
 * The folder to open when this one is asked for. An open campaign changes its files, and old backups
 * are cleared away: so a backup stays as it is, and a copy of it beside its campaign is opened.
 */
export async function folderToOpen(folder: string, job = unseenJob()): Promise<string> {
  const isBackup = basename(dirname(folder)) === BACKUPS_DIR && backupTime(basename(folder));
  if (!isBackup) return folder;
  if (!existsSync(folder)) throw new Error(`The backup ${basename(folder)} is gone`);
  const campaign = dirname(dirname(folder));
  const minute = basename(folder).replace(/\.\d\d$/, '');
  const copy = ownPath(freeFolder(dirname(campaign), `${basename(campaign)}, ${minute}`));
  await fillFolder(copy, async (half) => copyFiles(folder, half, await filesIn(folder, ''), job));
  try {
    await giveName(copy);
  } catch (damaged) {
    await rm(copy, { recursive: true, force: true });
    throw damaged;
  }
  return copy;
}

function freeFolder(parent: string, name: string): string {
  let folder = join(parent, name);
  for (let number = 2; isTaken(folder); number++) folder = join(parent, `${name} ${number}`);
  return folder;
}

/** A copy that lies beside its campaign is called as its folder: nobody should mix them up. */
async function giveName(folder: string): Promise<void> {
  const copy = new CampaignStore(folder);
  try {
    // No step of the game master's: undo has nothing to take back in a campaign just made.
    copy.db
      .prepare("UPDATE campaign_settings SET value = ? WHERE key = 'name'")
      .run(JSON.stringify(basename(folder)));
  } finally {
    await copy.close();
  }
}
