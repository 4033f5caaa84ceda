import { build } from '../scripts/build.mjs';

// The worker thread of a job, as the program has it: the setups of the tests have built the core by now.
const { core } = await build(['core']);
await import(`${core}/jobWorker.cjs`);
