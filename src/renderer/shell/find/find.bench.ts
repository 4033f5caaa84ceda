import type { Page } from 'playwright-core';
import { onLargePage } from '../../../../tests/largePage';
import { print } from '../../../../tests/measure';
import { ask } from '../../../../tests/program';

const ENTRIES = 5000;
const TYPED = 'bell and salt';

/** Prints how soon Find opens over 5,000 cards, and how soon its list follows each letter. */
export const benchFind = (): Promise<void> => onLargePage(measure);

async function measure(page: Page): Promise<void> {
  await page.locator('.screen-find').waitFor();
  await fillUp(page);
  const frames: number[] = [];
  for (let time = 0; time < 5; time++) {
    const count = page.evaluate(framesUntilOpen);
    await page.keyboard.press('Control+k');
    frames.push(await count);
    await page.waitForTimeout(500);
    if (time < 4) await page.keyboard.press('Escape');
  }
  console.log(`Find is open after ${frames.join(', ')} frames`);

  const rounds: number[][] = [];
  for (let round = 0; round < 8; round++) rounds.push(await page.evaluate(msPerLetter, TYPED));
  const [bareFrame, ...letters] = rounds[0]!.map((_, at) =>
    Math.min(...rounds.map((times) => times[at]!)),
  );
  print('Find, the slowest letter', Math.max(...letters), bareFrame!, 'a bare frame');
}

async function fillUp(page: Page): Promise<void> {
  const { length } = (await ask(page, 'find:index')) as unknown[];
  const { globalBoardId } = (await ask(page, 'campaign:info')) as { globalBoardId: string };
  await page.evaluate(
    async ({ boardId, count }) => {
      for (let at = 0; at < count; at++) {
        const name = `Bell of the salt road ${at}`;
        await window.corvane.invoke('entity:create', { boardId, type: 'NPC', name, place: false });
      }
    },
    { boardId: globalBoardId, count: ENTRIES - length },
  );
}

const framesUntilOpen = () =>
  new Promise<number>((done) => {
    const count = (frames: number) => {
      if (document.querySelector('[data-dialog="find"] .result')) done(frames);
      else requestAnimationFrame(() => count(frames + 1));
    };
    addEventListener('keydown', () => requestAnimationFrame(() => count(1)), {
      capture: true,
      once: true,
    });
  });

/** For each letter, from the key press until the list is drawn; first a frame without a change. */
async function msPerLetter(text: string): Promise<number[]> {
  const input = document.querySelector<HTMLInputElement>('[data-dialog="find"] input')!;
  const { set } = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!;
  const times: number[] = [];
  for (let length = 0; length <= text.length; length++) {
    await new Promise((done) => setTimeout(done, 100));
    await new Promise(requestAnimationFrame);
    const start = performance.now();
    set!.call(input, text.slice(0, length));
    input.dispatchEvent(new Event('input', { bubbles: true }));
    await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
    times.push(performance.now() - start);
  }
  return times;
}
