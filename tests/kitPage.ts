import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  type Page,
} from 'playwright-core';
import { afterAll, beforeAll, inject } from 'vitest';
import { installedBrowser, PATIENCE_MS } from './program';

let browser: Browser;
let context: BrowserContext;

beforeAll(async () => {
  browser = await chromium.launch({ executablePath: installedBrowser() });
  context = await browser.newContext({ viewport: { width: 1440, height: 900 } });
});
afterAll(() => browser?.close());

/**
 * The page that shows every widget, built and served without a core, with only these sections of it;
 * without any it is whole. For files named `*.page.test.ts`.
 */
export async function openKitPage(
  sections: string[],
  options?: BrowserContextOptions,
): Promise<Page> {
  const page = await (options ? browser.newPage(options) : context.newPage());
  page.setDefaultTimeout(PATIENCE_MS);
  await page.goto(`${inject('kitPage')}#${sections.map(encodeURIComponent).join(',')}`);
  return page;
}
