import type { Page } from 'playwright-core';
import { onLargePage } from '../../../../tests/largePage';
import { print } from '../../../../tests/measure';

/** Prints how soon a card's sheet and its tabs are there, in a campaign of 2,000 cards. */
export const benchSheet = (): Promise<void> => onLargePage(measure);

async function measure(page: Page): Promise<void> {
  const toBoard = async () => {
    await page.getByRole('button', { name: 'Board', exact: true }).click();
    await page.waitForTimeout(600);
  };
  await toBoard();
  await page.waitForTimeout(1_500);

  const open: number[] = [];
  const leave: number[] = [];
  for (const x of [300, 550, 800, 300, 550, 800, 300, 550, 800]) {
    await page.mouse.click(x, 450);
    await page.getByRole('button', { name: 'Open full sheet' }).waitFor();
    await page.waitForTimeout(300);
    open.push(await msUntil(page, 'Open full sheet', '.sheet-page .field'));
    await toBoard();
    leave.push(await msUntil(page, 'Desk', '.desk-screen[data-screen="desk"]'));
    await toBoard();
  }
  print('a sheet, from the board', Math.min(...open), Math.min(...leave), 'leaving the board');

  await page.getByRole('button', { name: 'Open full sheet' }).click();
  await page.locator('.sheet-page').waitFor();
  const tabs = await page.locator('.sheet-tabs [role="tab"]').allTextContents();
  const times = new Map(tabs.map((tab) => [tab, [] as number[]]));
  for (let round = 0; round < 8; round++) {
    for (const [tab, ms] of times) {
      ms.push(await msUntil(page, tab, '.sheet-page [aria-selected="true"]'));
    }
  }
  const frame = await msUntil(page, tabs.at(-1)!, 'body'); // the open tab again: nothing changes
  for (const [tab, ms] of times) print(`the tab ${tab}`, Math.min(...ms), frame, 'a bare click');
}

/** From the click on a button to the frame in which the wanted part is drawn. */
function msUntil(page: Page, button: string, wanted: string): Promise<number> {
  return page.evaluate(
    async ({ button, wanted }) => {
      const frame = () => new Promise(requestAnimationFrame);
      const buttons = [...document.querySelectorAll('button')];
      const start = performance.now();
      buttons.find(({ textContent }) => textContent === button)!.click();
      while (!document.querySelector(wanted)) await frame();
      await frame();
      await new Promise((drawn) => setTimeout(drawn));
      return performance.now() - start;
    },
    { button, wanted },
  );
}
