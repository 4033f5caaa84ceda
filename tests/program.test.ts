import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Program, startProgram } from './program';

let corvane: Program;
beforeAll(async () => {
  corvane = await startProgram();
}, 60_000);
afterAll(() => corvane?.stop());

test('a request nobody knows is refused with its name', async () => {
  const answer = await corvane.page.evaluate(() => window.corvane.invoke('no:such'));
  expect(answer).toEqual({ ok: false, error: 'Unknown request no:such' });
});
