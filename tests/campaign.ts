import { mkdirSync, mkdtempSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { createCampaign } from '@main/shell/openCampaign';
import { onTestFinished, vi } from 'vitest';

/** An empty folder that is gone when the test ends. */
export function testFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'corvane-'));
  // Tried again while a program that is still running writes into it, a first backup for instance.
  onTestFinished(() =>
    rm(folder, { recursive: true, force: true, maxRetries: 20, retryDelay: 50 }),
  );
  return folder;
}

/**
 * Gives what the test deletes a trash of its own; answers where the files lie in it. The system has
 * one on each disk, and the trash at home is for files on the disk of the home.
 */
export function useOwnTrash(home = sharedHome()): string {
  vi.stubEnv('HOME', home);
  vi.stubEnv('XDG_DATA_HOME', join(home, 'data'));
  return join(home, 'data/Trash/files');
}

/** A process looks only once for its home, so all tests in it have the same, and leave it empty. */
function sharedHome(): string {
  const home = join(tmpdir(), `corvane-home-${process.pid}`);
  mkdirSync(home, { recursive: true });
  onTestFinished(() => rm(home, { recursive: true, force: true }));
  return home;
}

/** A new campaign with a real database, closed and deleted when the test ends. */
export function openTestCampaign(name = 'Test campaign'): Campaign {
  const campaign = createCampaign(testFolder(), name);
  onTestFinished(() => campaign.close());
  return campaign;
}
