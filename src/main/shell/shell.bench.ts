import { execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync, rmSync } from 'node:fs';
import http from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { BoardView } from '@shared/board/boards';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import { testFolder } from '@tests/campaign';
import { startScreen } from '@tests/desktop';
import { startLargeExample } from '@tests/largePage';
import { print, printCount, rounds } from '@tests/measure';
import { ask } from '@tests/program';
import { chromium } from 'playwright-core';
import { onTestFinished, test } from 'vitest';
import { browserFlags, findBrowser } from './browser/findBrowser';

/** A start takes longer whenever anything else runs: the best of a few says how long it has to. */
const ROUNDS = rounds(12);

test('the start screen, beside an empty page in a window of the same browser', async () => {
  const screen = await startScreen();
  onTestFinished(screen.end);
  const folder = testFolder();
  const emptyPage = http.createServer((_, response) => {
    response.setHeader('Content-Type', 'text/html').end('<!doctype html>Empty');
  });
  onTestFinished(() => void emptyPage.close());
  await once(emptyPage.listen(0, '127.0.0.1'), 'listening');
  const address = `http://localhost:${(emptyPage.address() as AddressInfo).port}/`;

  const steered = '--remote-debugging-port=0';
  // As "npm start" does: the line to its parent that tests need would cost it time.
  const startCorvane = () =>
    spawn(process.execPath, ['scripts/start.mjs'], {
      env: { ...process.env, ...screen.env, CV_USER_DATA: folder, CV_BROWSER_FLAGS: steered },
      stdio: 'ignore',
    });
  const plainProfile = path.join(folder, 'plain');
  const startBrowser = () =>
    spawn(findBrowser()!, [...browserFlags(plainProfile), steered, `--app=${address}`], {
      env: { ...process.env, ...screen.env },
      stdio: 'ignore',
    });

  const times: [number, number][] = [];
  // The first round fills the profiles and doesn't count.
  for (let round = 0; round <= ROUNDS; round++) {
    const corvaneMs = await firstPaintMs(startCorvane, path.join(folder, 'browser'));
    times[round] = [corvaneMs, await firstPaintMs(startBrowser, plainProfile)];
  }
  const best = (which: 0 | 1) => Math.min(...times.slice(1).map((round) => round[which]));
  print('start until the first text shows', best(0), best(1), 'an empty page', { times: 1.5 });
});

test('a request on its way, and the memory of the core with a large campaign open', async () => {
  const { page, core } = await startLargeExample();
  const memoryMb = () =>
    Math.round(Number(execFileSync('ps', ['-o', 'rss=', '-p', String(core.pid)])) / 1024);
  const [askMs, plainMs] = await page.evaluate(async () => {
    const fastestMs = async (work: () => Promise<unknown>) => {
      let best = Number.POSITIVE_INFINITY;
      for (let run = 0; run < 300; run++) {
        const start = performance.now();
        await work();
        best = Math.min(best, performance.now() - start);
      }
      return best;
    };
    return [
      await fastestMs(() => window.corvane.invoke('window:popped')),
      await fastestMs(() => fetch('bridge.js').then((answer) => answer.text())),
    ] as const;
  });
  print('an empty request, to the core and back', askMs, plainMs, 'a small file by http', {
    ms: 1,
  });

  printCount('memory of the core', memoryMb(), 'MB', 200);
  const actions = rounds(1000);
  const { globalBoardId: boardId } = (await ask(page, 'campaign:info')) as CampaignInfo;
  const { entities } = (await ask(page, 'board:view', { boardId })) as BoardView;
  for (let done = 0; done < actions; done += 4) {
    const { id } = entities[done % entities.length]!;
    await ask(page, 'entity:update', { id, patch: { name: `Name ${done}` } });
    await ask(page, 'clock:shift', { minutes: 10 });
    await ask(page, 'board:view', { boardId });
    await ask(page, 'sheet:view', { entityId: id });
  }
  printCount(`memory of the core after ${actions} actions`, memoryMb(), 'MB', 250);
});

/** From the start of the process to the first text in its window. */
async function firstPaintMs(start: () => ReturnType<typeof spawn>, profile: string) {
  const portFile = path.join(profile, 'DevToolsActivePort');
  rmSync(portFile, { force: true });
  const startedAt = Date.now();
  const process = start();
  while (!existsSync(portFile)) await wait(50);
  // Whoever looks sooner slows down what is measured.
  await wait(2000);
  const [port] = readFileSync(portFile, 'utf8').split('\n');
  const browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
  const page = browser.contexts()[0]!.pages()[0]!;
  const paint = await page.waitForFunction(() => {
    const [first] = performance.getEntriesByName('first-contentful-paint');
    return first && performance.timeOrigin + first.startTime;
  });
  const paintedAt = (await paint.jsonValue())!;
  await Promise.all([once(process, 'exit'), page.close()]);
  return paintedAt - startedAt;
}
