import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { build } from './build.mjs';

try {
  const { core, screens, bridge } = await build();
  const { start } = await import(pathToFileURL(path.join(core, 'core.js')).href);
  await start({ args: process.argv.slice(2), screens, bridge: path.join(bridge, 'bridge.js') });
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
