import { spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

const root = path.join(path.dirname(fileURLToPath(import.meta.url)), '..');
const read = (file) => JSON.parse(readFileSync(path.join(root, file), 'utf8'));

/** What the installed packages were made for: one of them is a program of its own for each Node. */
const nodeFile = path.join(root, 'node_modules', '.installed-for-node');

/** Installs what package-lock.json names, unless it is all there. */
export function installPackages() {
  if (isUpToDate()) return;
  if (!areInstalled()) {
    console.log('Installing the packages that Corvane is made of. This happens once.');
    npm('install', '--no-audit', '--no-fund', '--no-progress', '--loglevel=error');
  }
  if (madeFor() && madeFor() !== process.versions.modules) npm('rebuild', '--loglevel=error');
  writeFileSync(nodeFile, process.versions.modules);
}

/** A quick look, for each start. */
function isUpToDate() {
  const changedMs = (file) => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;
  return (
    madeFor() === process.versions.modules &&
    changedMs(nodeFile) > changedMs(path.join(root, 'package-lock.json'))
  );
}

function madeFor() {
  return existsSync(nodeFile) ? readFileSync(nodeFile, 'utf8') : null;
}

function areInstalled() {
  if (!existsSync(path.join(root, 'node_modules', '.package-lock.json'))) return false;
  const installed = read('node_modules/.package-lock.json').packages;
  return Object.entries(read('package-lock.json').packages).every(
    ([name, { version, optional }]) =>
      name === '' || optional || installed[name]?.version === version,
  );
}

function npm(...args) {
  const isWindows = process.platform === 'win32';
  const { status } = spawnSync(isWindows ? 'npm.cmd' : 'npm', args, {
    cwd: root,
    stdio: ['ignore', 'inherit', 'inherit'],
    shell: isWindows,
  });
  if (status !== 0) {
    console.error('The packages could not be installed. Is this computer online?');
    process.exit(1);
  }
}
