import { mkdtempSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import type { BrowserContextOptions, Page } from 'playwright-core';
import { buildExample, type ExampleSize } from '../example/example';
import { ask, PATIENCE_MS } from '../program';
import { unseenContext } from '../testBrowser';
import { MARA, removeHome, StandInSite } from './standIn';

/** A phone of today, held upright. */
export const PHONE: BrowserContextOptions = {
  viewport: { width: 390, height: 844 },
  screen: { width: 390, height: 844 },
  hasTouch: true,
  isMobile: true,
  deviceScaleFactor: 2,
};

interface SiteOptions {
  device?: BrowserContextOptions;
  prepare?: (campaign: Campaign) => void;
  size?: ExampleSize;
  /** Stays before the door. */
  signedOut?: boolean;
}

/** The example campaign on a web site, and a browser in which its owner has signed in. */
export async function startSite({ device, prepare, size = 'small', signedOut }: SiteOptions = {}) {
  const home = mkdtempSync(path.join(tmpdir(), 'corvane-site-'));
  const campaign = await buildExample(home, size);
  prepare?.(campaign);
  await campaign.close();
  const site = await StandInSite.start(home);
  const context = await unseenContext(device);
  context.setDefaultTimeout(PATIENCE_MS);
  const page = await context.newPage();
  await page.goto(site.address);
  if (!signedOut) {
    await signIn(page);
    await ask(page, 'campaign:openRecent', { folder: campaign.folder });
    await page.reload();
  }
  const stop = async () => {
    await context.close();
    await site.stop();
    await removeHome(home);
  };
  return { site, context, page, folder: campaign.folder, stop };
}

export async function signIn(page: Page, { email, password } = MARA): Promise<void> {
  await page.getByLabel('E-mail').fill(email);
  await page.getByLabel('Password').fill(password);
  await page.getByRole('button', { name: 'Sign in' }).click();
  await page.getByRole('dialog', { name: 'Corvane' }).waitFor({ state: 'hidden' });
}
