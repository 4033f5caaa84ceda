/**
 * Corvane in windows of its own, on a screen that nobody sees. Only Linux has such screens; elsewhere
 * the windows open on the real one.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { readFileSync } from 'node:fs';
import path from 'node:path';
import type { Readable } from 'node:stream';
import { setTimeout as wait } from 'node:timers/promises';
import { type Browser, chromium, type Page } from 'playwright-core';
import { expect } from 'vitest';
import { endCore, printed, startCore } from './program';

/** A screen without a monitor. Answers what programs need to find it. */
export async function startScreen(): Promise<{ env: { DISPLAY?: string }; end(): void }> {
  if (process.platform !== 'linux') return { env: {}, end: () => {} };
  const server = spawn('Xvfb', ['-displayfd', '3', '-screen', '0', '1600x1000x24'], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  const [number] = await once(server.stdio[3] as Readable, 'data');
  return { env: { DISPLAY: `:${String(number).trim()}` }, end: () => server.kill() };
}

const BROWSER_IS_USABLE_MS = 4000;

export interface Desktop {
  core: ChildProcess;
  /** The page in the window on this route, once it is open. */
  window(route: string): Promise<Page>;
  /** Crashes the page in the window on this route. */
  crash(route: string): Promise<void>;
  /** Kills the browser that shows the windows. */
  killBrowser(): Promise<void>;
}

/** Starts the program with its windows. Without their pipe, only this lets a test into them. */
export async function startDesktop(userData: string, env: { DISPLAY?: string }): Promise<Desktop> {
  const core = startCore(userData, [], { ...env, CV_BROWSER_FLAGS: '--remote-debugging-port=0' });
  await printed(core, /Corvane is open/).catch(async (error) => {
    await endCore(core);
    throw error;
  });
  const openedAt = Date.now();
  let browser: Browser | null = null;

  async function findWindow(route: string): Promise<Page | undefined> {
    if (!browser?.isConnected()) {
      const portFile = path.join(userData, 'browser', 'DevToolsActivePort');
      const [port] = readFileSync(portFile, 'utf8').split('\n');
      browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`).catch(() => null);
    }
    const pages = browser?.contexts()[0]?.pages() ?? [];
    return pages.find((page) => new URL(page.url()).hash === (route && `#${route}`));
  }

  return {
    core,
    async window(route) {
      await expect.poll(() => findWindow(route)).toBeDefined();
      const page = (await findWindow(route))!;
      await expect.poll(() => page.evaluate(() => 'corvane' in window)).toBe(true);
      return page;
    },
    async crash(route) {
      const page = (await findWindow(route))!;
      const session = await page.context().newCDPSession(page);
      const crashed = page.waitForEvent('crash');
      session.send('Page.crash').catch(() => {});
      await crashed;
      // The driver gives up on a crashed page, so it has to look anew.
      await browser!.close();
    },
    async killBrowser() {
      // One that ends right after its start is taken for one that can't run here.
      await wait(openedAt + BROWSER_IS_USABLE_MS - Date.now());
      const session = await browser!.newBrowserCDPSession();
      const { processInfo } = await session.send('SystemInfo.getProcessInfo');
      process.kill(processInfo.find(({ type }) => type === 'browser')!.id, 'SIGKILL');
      await new Promise((resolve) => browser!.once('disconnected', resolve));
    },
  };
}
