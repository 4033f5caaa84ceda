import { createRequire } from 'node:module';
import path from 'node:path';
import { build, isUpToDate, lastBuilt } from './build.mjs';
import { installPackages } from './packages.mjs';

const require = createRequire(import.meta.url);

/** Installs and builds what is missing, then starts Corvane. */
export async function launch(options) {
  installPackages();
  // The look for changed sources takes as long as all else before the browser starts: it comes after that.
  const last = lastBuilt();
  const isOutdated = () => !isUpToDate(last);
  if (last && (await startBuilt(last, { ...options, isOutdated }))) return;
  await startBuilt(await build(), options);
}

/** Starts what `build` has built. `options` and the answer as in src/main/index.ts. */
export async function startBuilt({ core, screens, bridge }, options) {
  const { start } = require(path.join(core, 'core.cjs'));
  return start({ screens, bridge: path.join(bridge, 'bridge.js'), ...options });
}

/** Ends with the sentence of a failure, not with its stack. */
export async function orSayWhy(work) {
  try {
    await work();
  } catch (error) {
    console.error(error.message);
    process.exit(1);
  }
}
