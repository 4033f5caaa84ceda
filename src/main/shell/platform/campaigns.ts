import { existsSync } from 'node:fs';
import { mkdir, rename } from 'node:fs/promises';
import { dirname, join, resolve } from 'node:path';
import { waitingPictures } from '@main/ai/askPicture';
import { logError } from '@main/basics/errorLog';
import { isSameFolder } from '@main/basics/folders';
import { openOrFail } from '@main/basics/openPath';
import { trashItem } from '@main/basics/trashItem';
import type { Campaign } from '@main/campaign';
import { shareBooks } from '@main/rulebooks/books/shareBooks';
import { backUpWhenDue } from '@main/store/backUp';
import { DATABASE_FILE } from '@main/store/campaignFiles';
import { keepOthersOut } from '@main/store/database';
import { refuseLinkOut } from '@main/store/linksOut';
import { folderToOpen } from '@main/store/storageCopies';
import { ownPath } from '@shared/basics/filePath';
import { safeFolderName } from '@shared/basics/folderNames';
import { inTurn } from '@shared/basics/inTurn';
import { listed } from '@shared/basics/listed';
import type { CampaignFolder } from '@shared/shell/platformRequests';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import type { Core } from '../core';
import { createCampaign as createIn, newCampaignFolder, openCampaign } from '../openCampaign';

/** Opens the campaign in this folder in place of the one that is open. */
export function openCampaignIn(core: Core, folder: string): Promise<CampaignInfo> {
  return afterOthers(async () => {
    if (await isOpen(core, folder)) return core.campaign!.info();
    await core.books.ready;
    const campaign = openCampaign(await folderToOpen(resolve(folder)), waitingPictures(core));
    await take(core, campaign);
    try {
      backUpWhenDue(core, campaign);
    } catch (failure) {
      logError('the backup that is due', failure);
    }
    shareBooks(core, campaign);
    return campaign.info();
  });
}

/** Makes a campaign in a new folder inside `parent` and opens it. */
export function createCampaign(core: Core, parent: string, name: string): Promise<CampaignInfo> {
  return afterOthers(async () => {
    await core.books.ready;
    const folder = newCampaignFolder(resolve(parent), name);
    // First of all: should Corvane be ended by force meanwhile, what is there is in the list.
    core.profile.opened(folder, name);
    await core.profile.written();
    try {
      const campaign = createIn(resolve(parent), name);
      await take(core, campaign);
      shareBooks(core, campaign);
      return campaign.info();
    } catch (failure) {
      if (!existsSync(folder)) core.profile.forgotten(folder);
      throw failure;
    }
  });
}

export function closeCampaign(core: Core): Promise<void> {
  return afterOthers(() => close(core));
}

/** The open campaign is closed only now that the next one has opened. */
async function take(core: Core, next: Campaign): Promise<void> {
  try {
    const { name } = next.info();
    core.profile.opened(next.folder, name);
    await close(core);
    core.campaign = next;
    next.tell = (sentence) => {
      core.send('went-wrong', sentence);
      core.send('changed', null, { except: '' });
    };
    core.jobs.tell(); // what had its result before it was closed still waits
  } catch (failure) {
    await next.close();
    throw failure;
  }
}

/** The further windows go first: what is typed in them still belongs to this campaign. */
async function close(core: Core): Promise<void> {
  if (!core.campaign) return;
  await core.windows.closePoppedOut();
  const stopped = await core.jobs.endWith(core.campaign);
  rememberName(core, core.campaign);
  await core.campaign.close();
  core.campaign = null;
  core.jobs.tell();
  if (stopped.length > 0) {
    core.send('say', `The campaign was closed, so this was stopped: ${listed(stopped)}`);
  }
}

/** Undo, or another computer, may have given it another name since it was opened. */
function rememberName({ profile }: Core, campaign: Campaign): void {
  try {
    const { folder } = campaign;
    profile.renamed(folder, { folder, name: campaign.info().name });
  } catch (failure) {
    logError('the name of the campaign', failure);
  }
}

/** One opening, closing or moving after the other: a double click on a campaign asks twice. */
const afterOthers = <T>(work: () => Promise<T>): Promise<T> => inTurn('the open campaign', work);

const CLEARING_MS = 5000;

/** Gives a campaign that is not open another name; its folder takes it too. Answers the folder. */
export function renameCampaign(core: Core, folder: string, name: string): Promise<string> {
  return whileClosed(core, folder, 'rename it in Campaign settings', async (from, letIn) => {
    const folderName = safeFolderName(name);
    const to = ownPath(join(dirname(from), folderName));
    // "vessary" and "Vessary" are the same folder on some systems, and that is no reason to refuse.
    if (existsSync(to) && !(await isSameFolder(from, to))) {
      throw new Error(`There is already a folder named ${folderName} there`);
    }

    await rename(from, to);
    letIn();
    try {
      const campaign = openCampaign(to, waitingPictures(core));
      try {
        campaign.setSetting('name', name, 'Renamed the campaign');
      } finally {
        await campaign.close();
      }
    } catch (failure) {
      await rename(to, from);
      throw failure;
    }
    core.jobs.moved(from, to);
    core.profile.renamed(from, { folder: to, name });
    return to;
  });
}

export function trashCampaign(core: Core, folder: string): Promise<void> {
  return whileClosed(core, folder, 'delete it from Setup', async (path) => {
    await trashItem(path);
    core.profile.forgotten(path);
  });
}

/**
 * Does something with a campaign's folder that would pull it away under whoever has it open. Meanwhile no
 * other Corvane can open it, until `letIn`.
 */
async function whileClosed<T>(
  core: Core,
  folder: string,
  otherwise: string,
  work: (path: string, letIn: () => void) => Promise<T>,
): Promise<T> {
  // What was stopped with it may still be clearing away there.
  await core.jobs.cleared(CLEARING_MS);
  return afterOthers(async () => {
    const path = campaignFolder(folder);
    if (await isOpen(core, path)) throw new Error(`Close the campaign first, or ${otherwise}`);
    const letIn = keepOthersOut(path);
    try {
      return await work(path, letIn);
    } finally {
      letIn();
    }
  });
}

/** Only a campaign can be renamed or thrown away as one, whatever folder the request names. */
function campaignFolder(folder: string): string {
  const path = resolve(folder);
  if (!existsSync(join(path, DATABASE_FILE))) throw new Error(`There is no campaign in ${path}`);
  return path;
}

async function isOpen({ campaign }: Core, folder: string): Promise<boolean> {
  return campaign !== null && isSameFolder(campaign.folder, folder);
}

/** Shows a folder of the campaign in the file manager, and makes it when it is missing. */
export async function showCampaignFolder(campaign: Campaign, sub: CampaignFolder): Promise<void> {
  const isOwn = sub === '' || sub === 'assets' || sub === 'exports';
  if (sub === '') campaign.save(); // so that a copy made by hand is whole
  const path = isOwn ? sub : join('assets', sub);
  refuseLinkOut(campaign.folder, path);
  const folder = join(campaign.folder, path);
  await mkdir(folder, { recursive: true });
  await openOrFail(folder);
}
