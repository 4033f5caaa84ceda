import path from 'node:path';
import { createServer } from 'vite';
import { root } from './build.mjs';

/** Loads a TypeScript module of the sources or the tests, by its path from the root, and uses it. */
export async function withModule(file, use) {
  const vite = await createServer({
    root,
    configFile: path.join(root, 'vite.config.ts'),
    // The usual one belongs to "npm run dev": its page would lose files that it still has to load.
    cacheDir: path.join(root, 'node_modules', '.vite', 'modules'),
    server: { middlewareMode: true, hmr: false, ws: false, watch: null },
    optimizeDeps: { noDiscovery: true },
    appType: 'custom',
    logLevel: 'error',
  });
  try {
    return await use(await vite.ssrLoadModule(`/${file}`));
  } finally {
    await vite.close();
  }
}
