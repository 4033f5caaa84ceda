import { mkdtempSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { build } from 'vite';
import { halves } from '../vite.config.ts';

/** Builds a module of the tests for a process of its own. */
export async function buildForNode(name: string): Promise<{ file: string; remove(): void }> {
  // Inside the project, so that it finds its packages.
  const folder = mkdtempSync(join(import.meta.dirname, `../node_modules/.${name}-`));
  await build({
    configFile: false,
    logLevel: 'error',
    resolve: { alias: halves },
    build: { ssr: join(import.meta.dirname, `${name}.ts`), outDir: folder },
  });
  return {
    file: join(folder, `${name}.js`),
    remove: () => rmSync(folder, { recursive: true, force: true }),
  };
}
