import type { Page } from 'playwright-core';
import { vi } from 'vitest';
import { PATIENCE_MS } from './program';

export const sidePanel = (page: Page) => page.getByRole('complementary', { name: 'Side panel' });

/** Opens a panel beside the board. Without anything to show the side is folded away, or about to be. */
export async function openPanel(page: Page, name: string): Promise<void> {
  const tab = sidePanel(page).getByRole('tab', { name, exact: true });
  const unfold = page.getByRole('button', { name: 'Show the side panel' });
  const open = async () => {
    if (await unfold.isVisible()) await unfold.click({ timeout: 2000 });
    await tab.click({ timeout: 2000 });
  };
  await vi.waitFor(open, { timeout: PATIENCE_MS, interval: 100 });
}
