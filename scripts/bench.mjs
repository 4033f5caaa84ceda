import { readdirSync } from 'node:fs';
import path from 'node:path';
import { root } from './build.mjs';
import { withModule } from './withModule.mjs';

// Every *.bench.ts exports functions that print figures. "npm run bench -- board" runs only some.
const [wanted = ''] = process.argv.slice(2);
const benches = readdirSync(path.join(root, 'src'), { recursive: true })
  .filter((file) => file.endsWith('.bench.ts') && file.includes(wanted))
  .sort();

for (const file of benches) {
  await withModule(`src/${file}`, async (module) => {
    for (const bench of Object.values(module)) await bench();
  });
}
