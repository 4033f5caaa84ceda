import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readdirSync, renameSync, rmSync, statSync, utimesSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

export const root = path.join(path.dirname(fileURLToPath(import.meta.url)), '..');

/**
 * What is built of which sources. Each lands in a folder named after the state of its sources, so
 * an unchanged part is never built again, and a build never pulls files away under a running Corvane.
 */
const PARTS = {
  core: {
    config: 'vite.core.config.ts',
    sources: ['src/main', 'src/shared', 'src/bridge', 'package.json'],
  },
  screens: { config: 'vite.config.ts', sources: ['src/renderer', 'src/shared', 'index.html'] },
  bridge: {
    config: 'vite.bridge.config.ts',
    sources: ['src/bridge', 'src/shared/shell', 'src/shared/basics'],
  },
};
const COMMON_SOURCES = ['package-lock.json', 'vite.config.ts'];
/** A new version of the program brings new ones: what was built for an older one can't be started from here. */
const VERSION = ['package.json', 'scripts/launch.mjs', 'src/main/index.ts'];
const home = path.join(root, 'build');
const OLD_MS = 24 * 60 * 60 * 1000;

/** Builds what changed of these parts; answers the folder of each. */
export async function build(names = Object.keys(PARTS)) {
  const built = await Promise.all(
    names.map(async (name) => [name, await buildPart(name, PARTS[name])]),
  );
  return Object.fromEntries(built);
}

/** The folder of each part as it was used last, whatever has changed since; null when one is missing. */
export function lastBuilt() {
  if (!existsSync(home)) return null;
  const version = versionNow();
  const last = Object.keys(PARTS).map((name) => [name, builds(`${name}-${version}`).at(-1)]);
  return last.every(([, folder]) => folder) ? Object.fromEntries(last) : null;
}

/** Whether these folders are what `build` would answer without building anything. */
export const isUpToDate = (built) =>
  Object.entries(PARTS).every(([name, part]) => built[name] === folderOf(name, part));

const folderOf = (name, { config, sources }) =>
  path.join(home, `${name}-${versionNow()}-${stateOf([...sources, config, ...COMMON_SOURCES])}`);

const versionNow = () =>
  VERSION.map((file) => statSync(path.join(root, file)))
    .reduce((sum, { size, mtimeMs }) => sum + size + Math.round(mtimeMs), 0)
    .toString(36);

async function buildPart(name, part) {
  const folder = folderOf(name, part);
  if (existsSync(folder)) {
    markUsed(folder);
    return folder;
  }

  const unfinished = `${folder}.${process.pid}`;
  if (!(await vite('build', '--config', part.config, '--outDir', unfinished, '--emptyOutDir'))) {
    rmSync(unfinished, { recursive: true, force: true });
    const last = process.env.CV_LAST_BUILD ? builds(name).at(-1) : undefined;
    if (!last) throw new Error(`The ${name} could not be built.`);
    console.error(`The ${name} could not be built, so the last ones that could are used.`);
    return last;
  }
  if (existsSync(folder)) rmSync(unfinished, { recursive: true });
  else renameSync(unfinished, folder);
  for (const old of builds(name)) {
    if (Date.now() - usedAtMs(old) > OLD_MS) rmSync(old, { recursive: true, force: true });
  }
  return folder;
}

/** In a process of its own, which gives its memory back. Answers whether it went well. */
async function vite(...args) {
  const program = path.join(root, 'node_modules', 'vite', 'bin', 'vite.js');
  // Each build has a folder of its own, so several may run at once.
  const flags = ['--bypass-lock', '--logLevel', 'error'];
  const running = spawn(process.execPath, [program, ...args, ...flags], {
    cwd: root,
    // Tests and benches run with a NODE_ENV of their own, which would build the slow React.
    env: { ...process.env, NODE_ENV: 'production' },
    stdio: ['ignore', 'ignore', 'inherit'],
  });
  const [code] = await once(running, 'exit');
  return code === 0;
}

/** The finished builds whose folders begin so, the one that was used last at the end. */
function builds(start) {
  return readdirSync(home)
    .filter((entry) => new RegExp(`^${start}-[\\w-]+$`).test(entry))
    .map((entry) => path.join(home, entry))
    .sort((a, b) => usedAtMs(a) - usedAtMs(b));
}

const usedAtMs = (folder) => statSync(folder).mtimeMs;

function markUsed(folder) {
  const now = new Date();
  try {
    utimesSync(folder, now, now);
  } catch {
    // It belongs to another user, who alone can build here, and clear away.
  }
}

/** Changes with every saved file, except tests. Two thousand files are looked at. */
function stateOf(sources) {
  // Read only here, once the browser is on its way.
  const hash = process.getBuiltinModule('node:crypto').createHash('sha1');
  const add = (file) => {
    const stat = statSync(`${root}/${file}`, { throwIfNoEntry: false });
    if (stat?.isDirectory()) addBelow(file);
    else if (stat) hash.update(`${file} ${stat.size} ${stat.mtimeMs}\n`);
  };
  const addBelow = (folder) => {
    for (const entry of readdirSync(`${root}/${folder}`, { withFileTypes: true })) {
      const place = `${folder}/${entry.name}`;
      if (entry.isDirectory()) addBelow(place);
      else if (!/\.(test|bench)\.tsx?$/.test(place)) add(place);
    }
  };
  sources.forEach(add);
  return hash.digest('hex').slice(0, 12);
}
