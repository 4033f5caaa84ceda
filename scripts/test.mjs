import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import path from 'node:path';
import { root } from './build.mjs';
import { installPackages } from './packages.mjs';

/** What the tests use of the system, with the Debian package that brings it. */
const PROGRAMS = [
  { files: ['/usr/bin/chromium', '/usr/bin/google-chrome'], package: 'chromium' },
  { files: ['/usr/bin/Xvfb'], package: 'xvfb' },
  { files: ['/usr/bin/ps', '/bin/ps'], package: 'procps' },
];
/** A browser that opens no window has less to do. Where it isn't offered, the tests take the other one. */
const WINDOWLESS = 'chromium-headless-shell';

installPackages();
if (process.platform === 'linux') installPrograms();
const vitest = path.join(root, 'node_modules', 'vitest', 'vitest.mjs');
const args = process.argv.slice(2);
// Benches take their time, and look at nothing that can be wrong: "npm run bench" runs them.
if (!args.some((arg) => arg.startsWith('--project'))) args.unshift('--project=!bench');
const { status } = spawnSync(process.execPath, [vitest, 'run', ...args], {
  cwd: root,
  stdio: 'inherit',
});
process.exit(status ?? 1);

function installPrograms() {
  const missing = PROGRAMS.filter(({ files }) => !files.some(existsSync)).map((p) => p.package);
  if (missing.length === 0) return;
  const isDebianRoot = process.getuid() === 0 && existsSync('/usr/bin/apt-get');
  if (!isDebianRoot) {
    console.log(`Some tests need more than is installed here: ${missing.join(', ')}.`);
    return;
  }
  console.log(`Installing ${missing.join(' and ')} for the tests. This happens once.`);
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  const options = { env, stdio: ['ignore', 'ignore', 'inherit'] };
  const patient = ['-qq', '-o', 'Acquire::Retries=3', '-o', 'DPkg::Lock::Timeout=120'];
  spawnSync('apt-get', ['update', ...patient], options);
  // One by one: a package that this system doesn't offer keeps no other away.
  for (const name of [...missing, WINDOWLESS]) {
    spawnSync('apt-get', ['install', ...patient, '--no-install-recommends', name], options);
  }
}
