import type { BrowserContextOptions, Page } from 'playwright-core';
import { inject } from 'vitest';
import { PATIENCE_MS } from './program';
import { unseenContext } from './testBrowser';

/**
 * The page that shows every widget, built and served without a core, with only these sections of it;
 * without any it is whole. For files named `*.page.test.ts`.
 */
export async function openKitPage(
  sections: string[],
  options?: BrowserContextOptions,
): Promise<Page> {
  const page = await (await unseenContext(options)).newPage();
  page.setDefaultTimeout(PATIENCE_MS);
  await page.goto(`${inject('kitPage')}#${sections.map(encodeURIComponent).join(',')}`);
  return page;
}
