import { randomUUID } from 'node:crypto';
import { existsSync, readdirSync, renameSync, rmdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { logError } from '@main/basics/errorLog';
import { Campaign } from '@main/campaign';
import { createDatabase } from '@main/store/database';
import { flushFolder } from '@main/store/flush';
import { clearHalfMade, whileMade } from '@main/store/halfMade';
import { linkOut } from '@main/store/linksOut';
import { makeFolder } from '@main/store/ownFolder';
import { safeFolderName } from '@shared/basics/folderNames';
import { ASSETS_DIR, PENDING_DIR } from '@shared/store/assets';

/** Makes a campaign in a new folder named after it, inside `parent`, and opens it. */
export function createCampaign(parent: string, name: string): Campaign {
  const folderName = safeFolderName(name);
  const folder = join(parent, folderName);
  if (existsSync(folder)) throw new Error(`There is already a folder named ${folderName} there`);
  const half = whileMade(folder);
  rmSync(half, { recursive: true, force: true }); // of a Corvane that was killed
  makeFolder(half, folder);
  try {
    makeFolder(join(half, ASSETS_DIR));
    createDatabase(half, (db) => {
      const setting = db.prepare('INSERT INTO campaign_settings (key, value) VALUES (?, ?)');
      for (const [key, value] of Object.entries({ ...NEW_CAMPAIGN, name })) {
        setting.run(key, JSON.stringify(value));
      }
      db.prepare('INSERT INTO board (id, name) VALUES (?, ?)').run(randomUUID(), 'Global');
    });
    renameSync(half, folder);
    flushFolder(parent);
  } catch (cause) {
    rmSync(half, { recursive: true, force: true });
    throw cause;
  }
  return new Campaign(folder);
}

const NEW_CAMPAIGN = { clock_min: 540, getting_started: 'pending' };

/** Pictures that nobody chose are cleared away, but for those `waiting`: they may have cost money. */
export function openCampaign(folder: string, waiting: readonly string[] = []): Campaign {
  const campaign = new Campaign(folder);
  void clearHalfMade(folder);
  try {
    clearPending(folder, waiting);
  } catch (failure) {
    logError('pictures that were not chosen', failure); // they only take room
  }
  try {
    campaign.clearOldTokens();
  } catch (failure) {
    logError('old tokens', failure);
  }
  return campaign;
}

function clearPending(folder: string, waiting: readonly string[]): void {
  const pending = join(ASSETS_DIR, PENDING_DIR);
  const path = join(folder, pending);
  if (linkOut(folder, pending) || !existsSync(path)) return;
  const cleared = readdirSync(path).filter((name) => !waiting.includes(name));
  for (const name of cleared) rmSync(join(path, name), { recursive: true, force: true });
  if (readdirSync(path).length === 0) rmdirSync(path);
}
