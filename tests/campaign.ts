import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { createCampaign } from '@main/store/openCampaign';
import { onTestFinished } from 'vitest';

/** An empty folder that is gone when the test ends. */
export function testFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'corvane-'));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

/** A new campaign with a real database, closed and deleted when the test ends. */
export function openTestCampaign(name = 'Test campaign'): Campaign {
  const campaign = createCampaign(testFolder(), name);
  onTestFinished(() => campaign.close());
  return campaign;
}
