import type { Page } from 'playwright-core';

export const sidePanel = (page: Page) => page.getByRole('complementary', { name: 'Side panel' });

/** Opens a panel beside the board. Without anything to show the side is folded away. */
export async function openPanel(page: Page, name: string): Promise<void> {
  const tab = sidePanel(page).getByRole('tab', { name, exact: true });
  const unfold = page.getByRole('button', { name: 'Show the side panel' });
  await tab.or(unfold).first().waitFor();
  // It may be about to open by itself.
  if (await unfold.isVisible()) await unfold.click({ timeout: 2000 }).catch(() => {});
  await tab.click();
}
