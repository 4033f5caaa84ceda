import { existsSync, mkdirSync, rmSync } from 'node:fs';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { build, root } from './build.mjs';
import { withModule } from './withModule.mjs';

// Its own data folder, so it runs beside your campaigns. "npm run example -- --new" starts afresh.
const folder = path.join(root, 'build', 'example');
const campaign = path.join(folder, 'The Hollow Tide');
process.env.CV_USER_DATA ||= path.join(folder, 'user');

try {
  const args = process.argv.slice(2).filter((arg) => arg !== '--new');
  if (process.argv.includes('--new')) rmSync(campaign, { recursive: true, force: true });
  if (!existsSync(campaign)) {
    mkdirSync(folder, { recursive: true });
    await withModule('tests/example/example.ts', async ({ buildExample }) => {
      const example = await buildExample(folder, 'small');
      await example.close();
    });
  }
  const { core, screens, bridge } = await build();
  const { start } = await import(pathToFileURL(path.join(core, 'core.js')).href);
  await start({ args, screens, campaign, bridge: path.join(bridge, 'bridge.js') });
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
