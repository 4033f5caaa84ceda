import { launch, orSayWhy } from '../scripts/launch.mjs';

const campaign = process.env.CV_OPEN_CAMPAIGN;
await orSayWhy(() => launch({ args: process.argv.slice(2), campaign }));
