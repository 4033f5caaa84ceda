import { launch, orSayWhy } from './launch.mjs';

await orSayWhy(() => launch({ args: process.argv.slice(2) }));
