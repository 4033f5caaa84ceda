import http from 'node:http';
import { Instance } from '@main/shell/instance';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Program, printed, startCore, startProgram } from './program';

let corvane: Program;
let port: number;
let cookie: string;
beforeAll(async () => {
  corvane = await startProgram();
  port = Number(new URL(corvane.page.url()).port);
  const [session] = await corvane.page.context().cookies();
  cookie = `${session!.name}=${session!.value}`;
});
afterAll(() => corvane?.stop());

/** The browser's own fetch would tidy the headers. */
function statusOf(headers: http.OutgoingHttpHeaders, method = 'GET'): Promise<number | undefined> {
  return new Promise((resolve, reject) => {
    const options = { port, path: '/bridge.js', method, headers: { host: here(), ...headers } };
    http
      .request(options, (response) => resolve(response.resume().statusCode))
      .on('error', reject)
      .end();
  });
}
const here = () => `localhost:${port}`;

test('only our own pages are let in', async () => {
  expect(await statusOf({ cookie })).toBe(200);
  const strangers = [
    {},
    { cookie: cookie.slice(0, -1) },
    { cookie, host: `127.0.0.1:${port}` },
    { cookie, host: `corvane.example:${port}` },
    { cookie, origin: 'https://corvane.example' },
    { cookie, origin: 'http://localhost:1' },
    { cookie, 'sec-fetch-site': 'same-site' },
    { cookie, 'sec-fetch-site': 'cross-site' },
  ];
  for (const headers of strangers)
    expect(await statusOf(headers), JSON.stringify(headers)).toBe(403);
  expect(await statusOf({ cookie, 'sec-fetch-site': 'none' }, 'POST')).toBe(403);
  const upgrade = { connection: 'Upgrade', upgrade: 'websocket' };
  expect(await statusOf({ cookie, ...upgrade })).toBe(403);
});

test('an address lets one browser in; a second start gives another one, and the look comes along', async () => {
  const { page, userData } = corvane;
  const extra = await corvane.open('');
  await extra.evaluate(() => localStorage.setItem('cv.skin', 'desk'));
  await extra.close();

  const address = await printed(startCore(userData, ['--no-window']), /http:\S+/);
  const browser = page.context().browser()!;
  const [first, second] = [await browser.newPage(), await browser.newPage()];
  await first.goto(address);
  await first.getByLabel('Campaign name').waitFor();
  expect(first.url()).not.toContain('key');
  expect(await first.evaluate(() => document.documentElement.dataset.skin)).toBe('desk');
  expect((await second.goto(address))?.status()).toBe(403);
  await Promise.all([first.close(), second.close()]);
});

test('a start that comes while Corvane is ending waits for that, and then takes its place', async () => {
  const { core, page, userData } = corvane;
  const going = page.waitForEvent('console', { predicate: (said) => said.text() === 'going' });
  await page.evaluate(() => {
    addEventListener('pagehide', () => {
      console.log('going');
      for (const since = Date.now(); Date.now() < since + 2000; );
    });
  });
  core.kill();
  await going;
  const next = await Instance.claim(userData, async () => '');
  expect(next).toBeInstanceOf(Instance);
  (next as Instance).close();
});
