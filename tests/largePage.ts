import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Campaign } from '@main/campaign';
import type { Page } from 'playwright-core';
import { buildExample } from './example/example';
import { frameTimes } from './frames';
import { startProgram } from './program';

/** Opens the large example campaign in the real program, for what takes its time there. */
export async function onLargePage(
  measure: (page: Page) => Promise<void>,
  /** Puts more into the campaign first. */
  fill?: (campaign: Campaign) => void,
): Promise<void> {
  const home = mkdtempSync(path.join(tmpdir(), 'corvane-bench-'));
  const campaign = await buildExample(home, 'large');
  fill?.(campaign);
  await campaign.close();
  const program = await startProgram({ campaign: campaign.folder });
  try {
    await measure(program.page);
  } finally {
    await program.stop();
    rmSync(home, { recursive: true, force: true });
  }
}

/** Prints how long the page is busy for each frame while something is done on it. */
export async function printFrames(
  what: string,
  page: Page,
  act: () => Promise<unknown>,
): Promise<void> {
  const { frames, mean, p95, max } = await frameTimes(page, async () => void (await act()));
  const ratio = mean / (await countingMs(page));
  console.log(
    `${what}: mean ${mean.toFixed(1)} ms a frame, ${ratio.toFixed(1)} × counting to a million; ` +
      `95 of 100 under ${p95.toFixed(1)} ms, longest ${max.toFixed(1)} ms (${frames} frames)`,
  );
}

/** A plain measure of how quick this computer is just now. */
export function countingMs(page: Page): Promise<number> {
  return page.evaluate(() => {
    const times = Array.from({ length: 9 }, () => {
      const start = performance.now();
      let sum = 0;
      for (let at = 0; at < 1_000_000; at++) sum += at % 7;
      return sum > 0 ? performance.now() - start : 0;
    });
    return times.sort((a, b) => a - b)[4]!;
  });
}
