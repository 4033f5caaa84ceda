import { mkdtempSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { build, preview } from 'vite';
import type { TestProject } from 'vitest/node';

declare module 'vitest' {
  interface ProvidedContext {
    /** The address of the widget page. */
    kitPage: string;
  }
}

/** Builds and serves the widget page for every test that looks at it. */
export default async function start(project: TestProject): Promise<() => Promise<void>> {
  const outDir = mkdtempSync(path.join(os.tmpdir(), 'corvane-kit-'));
  const logLevel = 'error';
  await build({ logLevel, build: { outDir, rollupOptions: { input: 'kit.html' } } });
  const server = await preview({ logLevel, build: { outDir }, preview: { port: 0 } });
  project.provide('kitPage', `${server.resolvedUrls!.local[0]}kit.html`);

  return async () => {
    await server.close();
    rmSync(outDir, { recursive: true, force: true });
  };
}
