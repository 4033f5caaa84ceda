import type { Page } from 'playwright-core';
import { onLargePage } from '../../../../tests/largePage';
import { print } from '../../../../tests/measure';

/** Prints how soon 3,000 links, and the acts of 40 storylines, stand in the panel beside the board. */
export const benchPanels = (): Promise<void> =>
  onLargePage(async (page) => {
    await page.getByRole('button', { name: 'Board', exact: true }).click();
    await page.getByRole('tab', { name: 'Links' }).waitFor();
    const plain = await drawnMs(page, 'History', 'Inspector');
    for (const panel of ['Links', 'Story']) {
      print(
        `board, ${panel} panel`,
        await drawnMs(page, 'Inspector', panel),
        plain,
        'an empty one',
      );
    }
  });

/** The fastest of ten times from the click on a tab until its panel is drawn. */
function drawnMs(page: Page, from: string, to: string): Promise<number> {
  return page.evaluate(
    async ([from, to]) => {
      const tab = (name?: string) =>
        [...document.querySelectorAll<HTMLElement>('.side .tab')].find(
          ({ textContent }) => textContent === name,
        )!;
      const drawn = () => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
      const times: number[] = [];
      for (let time = 0; time < 10; time++) {
        tab(from).click();
        await new Promise((done) => setTimeout(done, 1000)); // the board follows by itself
        const start = performance.now();
        tab(to).click();
        await drawn();
        times.push(performance.now() - start);
      }
      return Math.min(...times);
    },
    [from, to],
  );
}
