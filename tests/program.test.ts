import http from 'node:http';
import type { AddressInfo } from 'node:net';
import { Instance } from '@main/shell/instance';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Program, printed, startCore, startProgram } from './program';

let corvane: Program;
let port: number;
/** The secret of this start, between slashes. */
let base: string;
beforeAll(async () => {
  corvane = await startProgram();
  const address = new URL(corvane.page.url());
  port = Number(address.port);
  base = address.pathname;
});
afterAll(() => corvane?.stop());

/** The browser's own fetch would tidy the headers. */
function statusOf(
  headers: http.OutgoingHttpHeaders,
  { method = 'GET', path = `${base}bridge.js` } = {},
): Promise<number | undefined> {
  return new Promise((resolve, reject) => {
    // A connection of its own each time, as different users ask.
    const options = { port, path, method, agent: false, headers: { host: here(), ...headers } };
    http
      .request(options, (response) => resolve(response.resume().statusCode))
      .on('error', reject)
      .end();
  });
}
const here = () => `localhost:${port}`;

test('only our own pages are let in', async () => {
  expect(await statusOf({})).toBe(200);
  const strangers = [
    { host: `127.0.0.1:${port}` },
    { host: `corvane.example:${port}` },
    { host: `corvane.localhost:${port}` },
    { origin: 'https://corvane.example' },
    { origin: 'http://localhost:1' },
    { 'sec-fetch-site': 'same-site' },
    { 'sec-fetch-site': 'cross-site' },
  ];
  for (const headers of strangers)
    expect(await statusOf(headers), JSON.stringify(headers)).toBe(403);
  for (const path of ['/bridge.js', '/', '//', `${base.slice(0, -2)}/bridge.js`, base.slice(0, -1)])
    expect(await statusOf({}, { path }), path).toBe(403);
  expect(await statusOf({ 'sec-fetch-site': 'none' }, { method: 'POST' })).toBe(403);
  const upgrade = { connection: 'Upgrade', upgrade: 'websocket' };
  expect(await statusOf(upgrade)).toBe(403);
});

test('another program on this computer learns nothing from a link that leads there', async () => {
  const heard: string[] = [];
  const stranger = http.createServer((request, response) => {
    heard.push(JSON.stringify([request.url, request.headers]));
    response.setHeader('Content-Type', 'text/html').end('<title>Hello</title>');
  });
  await new Promise<void>((done) => stranger.listen(0, done));
  const { port: strangersPort } = stranger.address() as AddressInfo;
  const page = await corvane.open('');
  const [opened] = await Promise.all([
    page.waitForEvent('popup'),
    page.evaluate((address) => void open(address), `http://localhost:${strangersPort}/opened`),
  ]);
  await page.evaluate((address) => {
    location.href = address;
  }, `http://localhost:${strangersPort}/followed`);
  await page.waitForURL(/followed/);
  for (const there of [opened, page]) {
    await there.waitForLoadState();
    heard.push(await there.evaluate(() => JSON.stringify([document.cookie, document.referrer])));
    // What it can ask for from there, with whatever the browser adds by itself.
    const isLetIn = await there.evaluate(
      (ours) =>
        new Promise((answer) => {
          const script = document.createElement('script');
          script.onload = () => answer(true);
          script.onerror = () => answer(false);
          script.src = ours;
          document.head.append(script);
        }),
      `http://localhost:${port}/bridge.js`,
    );
    expect(isLetIn).toBe(false);
  }
  expect(heard.length).toBeGreaterThanOrEqual(4);
  expect(heard.join()).not.toContain(base.slice(1, -1));
  expect(heard.join()).not.toContain('cookie');
  await Promise.all([opened.close(), page.close()]);
  stranger.close();
});

test.skipIf(process.platform !== 'linux' || process.getuid!() !== 0)(
  'another user who has read the one-time address is not let in, and its owner still is',
  async () => {
    const address = await printed(startCore(corvane.userData, ['--no-window']), /http:\S+/);
    const path = new URL(address).pathname + new URL(address).search;
    process.seteuid!(65_534);
    const others = await statusOf({}, { path }).finally(() => process.seteuid!(0));
    expect(others).toBe(403);
    expect(await statusOf({}, { path })).toBe(200);
    expect(await statusOf({}, { path })).toBe(403);
  },
);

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
  expect(new URL(first.url()).pathname).toBe(base);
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
