import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { createCampaign } from '@main/store/openCampaign';
import { onTestFinished, vi } from 'vitest';

/** An empty folder that is gone when the test ends. */
export function testFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'corvane-'));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

/**
 * Gives what the test deletes a trash of its own inside this folder; answers where the files lie in
 * it. The system has one on each disk, and the trash at home is for files on the disk of the home.
 */
export function useOwnTrash(folder: string): string {
  vi.stubEnv('HOME', folder);
  vi.stubEnv('XDG_DATA_HOME', join(folder, 'data'));
  return join(folder, 'data/Trash/files');
}

/** A new campaign with a real database, closed and deleted when the test ends. */
export function openTestCampaign(name = 'Test campaign'): Campaign {
  const campaign = createCampaign(testFolder(), name);
  onTestFinished(() => campaign.close());
  return campaign;
}
