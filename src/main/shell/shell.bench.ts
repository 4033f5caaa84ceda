import { execFileSync, spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import http from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { startScreen } from '@tests/desktop';
import { buildExample } from '@tests/example/example';
import { print } from '@tests/measure';
import { startCore, startProgram } from '@tests/program';
import { chromium } from 'playwright-core';
import { browserFlags, findBrowser } from './browser/findBrowser';

const ROUNDS = 6;

/** Prints how soon the start screen is there, beside an empty page in a window of the same browser. */
export async function benchStart(): Promise<void> {
  const screen = await startScreen();
  const folder = mkdtempSync(path.join(tmpdir(), 'corvane-bench-'));
  const emptyPage = http.createServer((_, response) => {
    response.setHeader('Content-Type', 'text/html').end('<!doctype html>Empty');
  });
  await once(emptyPage.listen(0, '127.0.0.1'), 'listening');
  const address = `http://localhost:${(emptyPage.address() as AddressInfo).port}/`;

  const steered = '--remote-debugging-port=0';
  const startCorvane = () => startCore(folder, [], { ...screen.env, CV_BROWSER_FLAGS: steered });
  const plainProfile = path.join(folder, 'plain');
  const startBrowser = () =>
    spawn(findBrowser()!, [...browserFlags(plainProfile), steered, `--app=${address}`], {
      env: { ...process.env, ...screen.env },
      stdio: 'ignore',
    });

  try {
    const times: [number, number][] = [];
    // The first round fills the profiles and doesn't count.
    for (let round = 0; round <= ROUNDS; round++) {
      const corvaneMs = await firstPaintMs(startCorvane, path.join(folder, 'browser'));
      times[round] = [corvaneMs, await firstPaintMs(startBrowser, plainProfile)];
    }
    const best = (which: 0 | 1) => Math.min(...times.slice(1).map((round) => round[which]));
    print('start until the first text shows', best(0), best(1), 'an empty page');
  } finally {
    emptyPage.close();
    screen.end();
    rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** Prints what a request costs on its way, and the memory of the core with a large campaign open. */
export async function benchCore(): Promise<void> {
  const folder = mkdtempSync(path.join(tmpdir(), 'corvane-bench-'));
  const campaign = await buildExample(folder, 'large');
  await campaign.close();
  const corvane = await startProgram({ campaign: campaign.folder });
  try {
    const [askMs, plainMs] = await corvane.page.evaluate(async () => {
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
    print('an empty request, to the core and back', askMs, plainMs, 'a small file by http');

    const memory = execFileSync('ps', ['-o', 'rss=', '-p', String(corvane.core.pid)]);
    console.log(`memory of the core: ${Math.round(Number(memory) / 1024)} MB`);
  } finally {
    await corvane.stop();
    rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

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
