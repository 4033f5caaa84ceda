import type { Page } from 'playwright-core';
import { onLargePage } from '../../../../tests/largePage';
import { print } from '../../../../tests/measure';
import { ask } from '../../../../tests/program';

/** Prints how soon the panels beside a board of 2,000 cards show what they are asked for. */
export const benchPanels = (): Promise<void> => onLargePage(measure);

async function measure(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  await page.waitForTimeout(2000);
  const frames = await framesToSelect(page);
  console.log(`Inspector, another card: after ${frames.join(', ')} frames`);

  const emptyMs = await msToOpenHistory(page);
  const { globalBoardId: boardId } = (await ask(page, 'campaign:info')) as {
    globalBoardId: string;
  };
  const { entities } = (await ask(page, 'board:view', { boardId })) as { entities: object };
  const ops = Object.keys(entities).map((id) => ({ op: 'status', id, status: 'defunct' }));
  await ask(page, 'board:many', { label: 'Moved everything to History', ops });
  const fullMs = await msToOpenHistory(page);
  print(`History, ${ops.length} removed things`, fullMs, emptyMs, 'an empty one');
}

/** For each of a few cards, how many frames after the click the Inspector shows it. */
async function framesToSelect(page: Page): Promise<number[]> {
  await page.evaluate(countFrames);
  for (const [x, y] of await cardsInView(page)) {
    await page.mouse.click(x, y);
    await page.waitForTimeout(400);
  }
  return page.evaluate(() => (window as unknown as { frameCounts: number[] }).frameCounts);
}

/** In the page: notes for every click how many frames pass until the Inspector shows another card. */
function countFrames(): void {
  const counts: number[] = [];
  Object.assign(window, { frameCounts: counts });
  const shown = () => document.querySelector('.insp-top input')?.id;
  const onClick = () => {
    const before = shown();
    const count = (frames: number) => {
      if (shown() !== before) counts.push(frames);
      else if (frames < 20) requestAnimationFrame(() => count(frames + 1));
    };
    count(0);
  };
  addEventListener('click', onClick, true);
}

/** A point on each of a few cards. */
const cardsInView = (page: Page) =>
  page.evaluate(() => {
    const canvas = document.querySelector('.canvas')!.getBoundingClientRect();
    return [...document.querySelectorAll('.react-flow__node')]
      .map((card) => card.getBoundingClientRect())
      .filter(({ x, right }) => x > canvas.x && right < canvas.right)
      .filter(({ y, bottom }) => y > canvas.y && bottom < canvas.bottom)
      .slice(0, 8)
      .map(({ x, y, width }): [number, number] => [x + width / 2, y + 3]);
  });

/** The fastest of a few times, each in a fresh window and after a change: nothing is known before. */
async function msToOpenHistory(page: Page): Promise<number> {
  const times: number[] = [];
  for (let time = 0; time < 5; time++) {
    await page.getByRole('tab', { name: 'Inspector' }).click();
    await ask(page, 'campaign:update', { partyName: `The party ${time}` });
    await page.reload();
    await page.getByRole('tab', { name: 'History' }).waitFor();
    await page.waitForTimeout(1500);
    const ms = await page.evaluate(async () => {
      const tabs = [...document.querySelectorAll<HTMLElement>('.side [role="tab"]')];
      const start = performance.now();
      tabs.find(({ textContent }) => textContent === 'History')!.click();
      while (!document.querySelector('.change-log li')) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    });
    times.push(ms);
  }
  return Math.min(...times);
}
