import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { buildExample } from '../../../../tests/example/example';
import { frameTimes } from '../../../../tests/frames';
import { startProgram } from '../../../../tests/program';

/** Prints how long the page is busy for each frame on a timeline of 40 storylines and 1,000 acts. */
export async function benchLanes(): Promise<void> {
  const home = mkdtempSync(path.join(tmpdir(), 'corvane-bench-'));
  const campaign = await buildExample(home, 'large');
  await campaign.close();
  const program = await startProgram({ campaign: campaign.folder });
  try {
    await measure(program.page);
  } finally {
    await program.stop();
    rmSync(home, { recursive: true, force: true });
  }
}

async function measure(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Timeline', exact: true }).click();
  await page.getByRole('region', { name: 'Storyline lanes' }).waitFor();
  await page.waitForTimeout(1_000);

  await during(page, 'scroll on', () => wheel(page, 60, 0));
  await during(page, 'scroll back', () => wheel(page, -60, 0));
  await during(page, 'scroll down', () => wheel(page, 0, 40));
  await during(page, 'drag the edge of a day', () => dragDayEdge(page));
  const zoomOut = page.getByRole('button', { name: 'Zoom out' });
  await during(page, 'zoom out', async () => {
    while (await zoomOut.isEnabled()) await zoomOut.click();
  });
  await during(page, 'scroll on, zoomed out', () => wheel(page, 60, 0));
}

async function during(page: Page, what: string, act: () => Promise<void>): Promise<void> {
  const { frames, mean, p95, max } = await frameTimes(page, act);
  console.log(
    `timeline, ${what}: mean ${mean.toFixed(1)} ms a frame, 95 of 100 under ${p95.toFixed(1)} ms, ` +
      `longest ${max.toFixed(1)} ms (${frames} frames)`,
  );
}

async function wheel(page: Page, dx: number, dy: number): Promise<void> {
  await page.mouse.move(700, 500);
  for (let turn = 0; turn < 100; turn++) await page.mouse.wheel(dx, dy);
}

async function dragDayEdge(page: Page): Promise<void> {
  const grip = page.getByTitle('Drag to change the width of the days').nth(3);
  const { x, y } = (await grip.boundingBox())!;
  await page.mouse.move(x + 2, y + 10);
  await page.mouse.down();
  for (let turn = 0; turn < 100; turn++) {
    await page.mouse.move(x + 100 * Math.sin(turn / 10), y + 10);
  }
  await page.mouse.up();
}
