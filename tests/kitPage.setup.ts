import { mkdtempSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';
import type { TestProject } from 'vitest/node';
import { installedBrowser } from './program';

declare module 'vitest' {
  interface ProvidedContext {
    kitPage: { address: string; browser: string };
  }
}

/** Builds and serves the widget page, with one browser for every test that looks at it. */
export default async function start(project: TestProject): Promise<() => Promise<void>> {
  const outDir = mkdtempSync(path.join(os.tmpdir(), 'corvane-kit-'));
  const logLevel = 'error';
  await build({ logLevel, build: { outDir, rollupOptions: { input: 'kit.html' } } });
  const server = await preview({ logLevel, build: { outDir }, preview: { port: 0 } });
  const browser = await chromium.launchServer({ executablePath: installedBrowser() });
  project.provide('kitPage', {
    address: `${server.resolvedUrls!.local[0]}kit.html`,
    browser: browser.wsEndpoint(),
  });

  return async () => {
    await browser.close();
    await server.close();
    rmSync(outDir, { recursive: true, force: true });
  };
}
