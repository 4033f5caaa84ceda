import { existsSync, mkdirSync, rmSync } from 'node:fs';
import path from 'node:path';
import { root } from './build.mjs';
import { launch, orSayWhy } from './launch.mjs';
import { installPackages } from './packages.mjs';

// Its own data folder, so it runs beside your campaigns. "npm run example -- --new" starts afresh.
const folder = path.join(root, 'build', 'example');
const campaign = path.join(folder, 'The Hollow Tide');
process.env.CV_USER_DATA ||= path.join(folder, 'user');

await orSayWhy(async () => {
  const args = process.argv.slice(2).filter((arg) => arg !== '--new');
  if (process.argv.includes('--new')) rmSync(campaign, { recursive: true, force: true });
  if (!existsSync(campaign)) await makeExample();
  await launch({ args, campaign });
});

async function makeExample() {
  installPackages();
  const { withModule } = await import('./withModule.mjs');
  mkdirSync(folder, { recursive: true });
  await withModule('tests/example/example.ts', async ({ buildExample }) => {
    const example = await buildExample(folder, 'small');
    await example.close();
  });
}
