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

/** Builds what changed of these parts; answers the folder of each. */
export async function build(names = Object.keys(PARTS)) {
  const built = await Promise.all(
    names.map(async (name) => [name, await buildPart(name, PARTS[name])]),
  );
  return Object.fromEntries(built);
}

async function buildPart(name, { config, sources }) {
  const state = stateOf([...sources, config, ...COMMON_SOURCES]);
  const folder = path.join(root, 'build', `${name}-${state}`);
  if (existsSync(folder)) return folder;

  const unfinished = `${folder}.${process.pid}`;
  try {
    const vite = await import('vite');
    // Tests and benches start it with a NODE_ENV of their own, which would build the slow React.
    process.env.NODE_ENV = 'production';
    await vite.build({
      root,
      configFile: path.join(root, config),
      logLevel: 'error',
      build: { outDir: unfinished, emptyOutDir: true },
    });
  } catch (error) {
    rmSync(unfinished, { recursive: true, force: true });
    const last = process.env.CV_LAST_BUILD ? builtFolders(name).at(-1) : undefined;
    if (!last) throw new Error(`The ${name} could not be built. ${error.message}`);
    console.error(`The ${name} could not be built, so the last ones that could are used.`);
    return last;
  }
  if (existsSync(folder)) rmSync(unfinished, { recursive: true });
  else renameSync(unfinished, folder);
  for (const old of builtFolders(name).slice(0, -1)) {
    if (Date.now() - statSync(old).mtimeMs > OLD_MS) rmSync(old, { recursive: true, force: true });
  }
  return folder;
}

/** The finished builds of a part, the newest last. */
function builtFolders(name) {
  const ageOf = (folder) => statSync(folder).mtimeMs;
  return readdirSync(path.join(root, 'build'))
    .filter((entry) => new RegExp(`^${name}-\\w+$`).test(entry))
    .map((entry) => path.join(root, 'build', entry))
    .sort((a, b) => ageOf(a) - ageOf(b));
}

/** Changes with every saved file, except tests. */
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
