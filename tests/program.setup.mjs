import { build } from '../scripts/build.mjs';

/** Builds the program once, for all tests that start it. */
export default async function buildProgram() {
  const { NODE_ENV } = process.env;
  await build();
  process.env.NODE_ENV = NODE_ENV;
}
