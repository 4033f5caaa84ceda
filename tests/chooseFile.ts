import type { Page } from 'playwright-core';

/** Types the path into the file dialog, and waits until that has gone: it gives the focus back. */
export async function chooseFile(page: Page, path: string): Promise<void> {
  const files = page.getByRole('dialog').filter({ has: page.getByLabel('Folders above') });
  await files.getByLabel('Name', { exact: true }).fill(path);
  await page.keyboard.press('Enter');
  await files.waitFor({ state: 'detached' });
}
