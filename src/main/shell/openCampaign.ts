import { randomUUID } from 'node:crypto';
import { existsSync, readdirSync, renameSync, rmdirSync, rmSync, statSync } from 'node:fs';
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

/** Where a new campaign of this name will lie; refuses one whose folder is taken. */
export function newCampaignFolder(parent: string, name: string): string {
  const folderName = safeFolderName(name);
  const folder = join(parent, folderName);
  if (existsSync(folder)) throw new Error(`There is already a folder named ${folderName} there`);
  return folder;
}

/** Makes a campaign in a new folder named after it, inside `parent`, and opens it. */
export function createCampaign(parent: string, name: string): Campaign {
  const folder = newCampaignFolder(parent, name);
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

/** After so many days nobody comes back for a picture that was drawn and neither kept nor discarded. */
const WAITING_DAYS = 90;

/** `waiting`: the pictures that the game master is still asked about here, however old they are. */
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

/** Each may have cost money, and may be waited for on another computer. */
function clearPending(folder: string, waiting: readonly string[]): void {
  const pending = join(ASSETS_DIR, PENDING_DIR);
  const path = join(folder, pending);
  if (linkOut(folder, pending) || !existsSync(path)) return;
  const before = Date.now() - WAITING_DAYS * 24 * 3600 * 1000;
  const cleared = readdirSync(path).filter(
    (name) => !waiting.includes(name) && statSync(join(path, name)).mtimeMs < before,
  );
  for (const name of cleared) rmSync(join(path, name), { recursive: true, force: true });
  if (readdirSync(path).length === 0) rmdirSync(path);
}
