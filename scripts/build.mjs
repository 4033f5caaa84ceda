import { createHash } from 'node:crypto';
import { existsSync, readdirSync, renameSync, rmSync, statSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = path.join(path.dirname(fileURLToPath(import.meta.url)), '..');

/**
 * What is built of which sources. Each lands in a folder named after the state of its sources, so
 * an unchanged part is never built again, and a build never pulls files away under a running Corvane.
 */
const PARTS = {
  core: { config: 'vite.core.config.ts', sources: ['src/main', 'src/shared', 'src/bridge'] },
  screens: { config: 'vite.config.ts', sources: ['src/renderer', 'src/shared', 'index.html'] },
  bridge: { config: 'vite.bridge.config.ts', sources: ['src/bridge', 'src/shared/shell'] },
};
const COMMON_SOURCES = ['package-lock.json', 'vite.config.ts'];
const OLD_MS = 24 * 60 * 60 * 1000;

/** Builds what changed; answers the folder of each part. */
export async function build() {
  const built = await Promise.all(
    Object.entries(PARTS).map(async ([name, part]) => [name, await buildPart(name, part)]),
  );
  return Object.fromEntries(built);
}

async function buildPart(name, { config, sources }) {
  const state = stateOf([...sources, config, ...COMMON_SOURCES]);
  const folder = path.join(root, 'build', `${name}-${state}`);
  if (existsSync(folder)) return folder;

  const vite = await import('vite');
  const unfinished = `${folder}.${process.pid}`;
  await vite.build({
    root,
    configFile: path.join(root, config),
    logLevel: 'error',
    build: { outDir: unfinished, emptyOutDir: true },
  });
  if (existsSync(folder)) rmSync(unfinished, { recursive: true });
  else renameSync(unfinished, folder);
  removeOld(name, folder);
  return folder;
}

function stateOf(sources) {
  const hash = createHash('sha1');
  const add = (file) => {
    const stat = statSync(path.join(root, file), { throwIfNoEntry: false });
    if (stat?.isDirectory()) {
      for (const name of readdirSync(path.join(root, file)).sort()) add(`${file}/${name}`);
    } else if (stat && !/\.test\.tsx?$/.test(file)) {
      hash.update(`${file} ${stat.size} ${stat.mtimeMs}\n`);
    }
  };
  sources.forEach(add);
  return hash.digest('hex').slice(0, 12);
}

function removeOld(name, keep) {
  for (const entry of readdirSync(path.join(root, 'build'))) {
    const folder = path.join(root, 'build', entry);
    const isOld = Date.now() - statSync(folder).mtimeMs > OLD_MS;
    if (entry.startsWith(`${name}-`) && folder !== keep && isOld) {
      rmSync(folder, { recursive: true, force: true });
    }
  }
}
