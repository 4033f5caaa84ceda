import type { Campaign } from '@main/campaign';
import { countingMs, drawnMs, onLargePage, printFrames } from '@tests/largePage';
import { print } from '@tests/measure';
import { showOnDesk } from '@tests/program';
import type { Page } from 'playwright-core';

const LINES = 5_000;

/** Prints how soon a log of 5,000 lines is there, how it scrolls, and how soon a new note shows. */
export const benchLog = (): Promise<void> => onLargePage(measureLog, fillLog);

function fillLog(campaign: Campaign): void {
  const { id } = campaign.startSession();
  const names = campaign.rows('entity', "type = 'NPC' LIMIT 200").map(({ name }) => name);
  campaign.log.run('Played for years', (write) => {
    for (let at = 0; at < LINES; at++) {
      const kind = at % 4 === 0 ? 'note' : 'meeting';
      const text = `Met ${names[at % names.length]} and **heard** of ${names[(at * 7) % names.length]}`;
      campaign.insertLogLine(write, id, { kind, text });
    }
  });
}

async function measureLog(page: Page): Promise<void> {
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await showOnDesk(page, 'Session Notes');
  const opened: number[] = [];
  for (let round = 0; round < 5; round++) {
    await button('Library').click();
    await page.waitForTimeout(800);
    opened.push(await drawnMs(button('Desk'), '.log-lines [data-line]'));
  }
  const plain = await countingMs(page);
  print(`a desk with a log of ${LINES} lines`, Math.min(...opened), plain, 'counting to a million');
  await page.waitForTimeout(1000);
  await printFrames('scrolling through it', page, () =>
    page.locator('.log-lines').evaluate(async (list) => {
      for (let step = 0; step < 120; step++) {
        list.scrollTop -= 120;
        await new Promise(requestAnimationFrame);
      }
    }),
  );

  const added: number[] = [];
  for (let round = 0; round < 5; round++) {
    await button('Add a note at the end…').click();
    await page.keyboard.type(`Note ${round}`);
    added.push(
      await page.evaluate(async (text) => {
        const start = performance.now();
        const key = { key: 'Escape', bubbles: true, cancelable: true };
        document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', key));
        const isThere = () =>
          [...document.querySelectorAll('.log-own')].some((note) => note.textContent === text);
        while (!isThere()) await new Promise((next) => setTimeout(next));
        return performance.now() - start;
      }, `Note ${round}`),
    );
  }
  print('a new note in it, stored and shown', Math.min(...added), plain, 'counting to a million');
}
