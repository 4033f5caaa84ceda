import { drawnMs, onLargePage } from '@tests/largePage';
import { print } from '@tests/measure';
import { openPanel } from '@tests/sidePanel';
import type { Page } from 'playwright-core';

/** Prints how soon 3,000 links, and the acts of 40 storylines, stand in the panel beside the board. */
export const benchPanels = (): Promise<void> =>
  onLargePage(async (page) => {
    await page.getByRole('button', { name: 'Board', exact: true }).click();
    await openPanel(page, 'Inspector');
    const plain = await openingMs(page, 'History', 'Inspector');
    for (const panel of ['Links', 'Story']) {
      print(
        `board, ${panel} panel`,
        await openingMs(page, 'Inspector', panel),
        plain,
        'an empty one',
      );
    }
  });

/** The fastest of ten times from the click on a tab until its panel is drawn. */
async function openingMs(page: Page, from: string, to: string): Promise<number> {
  const tab = (name: string) => page.locator('.side').getByRole('tab', { name, exact: true });
  const times: number[] = [];
  for (let time = 0; time < 10; time++) {
    await tab(from).click();
    await page.waitForTimeout(1000); // the board follows by itself
    times.push(await drawnMs(tab(to)));
  }
  return Math.min(...times);
}
