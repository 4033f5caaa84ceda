import { execFileSync } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import http from 'node:http';
import os from 'node:os';
import path from 'node:path';
import { openCampaign } from '@main/shell/openCampaign';
import type { Locator } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type Desktop, startDesktop, startScreen } from './desktop';
import { ask, endCore, keptInCase, printed, showOnDesk, startCore } from './program';

const userData = mkdtempSync(path.join(os.tmpdir(), 'corvane-desktop-'));
const campaign = path.join(userData, 'Salt Roads');
let screen: Awaited<ReturnType<typeof startScreen>>;
let corvane: Desktop;
beforeAll(async () => {
  screen = await startScreen();
  corvane = await startDesktop(userData, screen.env);
});
afterAll(() => rm(userData, { recursive: true, maxRetries: 20 }));
afterAll(() => screen?.end());
afterAll(() => corvane && endCore(corvane.core));

const processes = () =>
  execFileSync('ps', ['-eo', 'args'], { encoding: 'utf8' })
    .split('\n')
    .filter((line) => line.includes(userData));

test('a second start leaves the windows to the first', async () => {
  const second = startCore(userData, [], screen.env);
  await printed(second, /Corvane is open already/);
  const [code] = await once(second, 'exit');
  expect(code).toBe(0);
});

test('a screen opens in a window of its own, once, and hears of changes made elsewhere', async () => {
  const main = await corvane.window('');
  await ask(main, 'campaign:create', { name: 'Salt Roads', parent: userData });
  await main.reload();
  for (let times = 0; times < 2; times++) {
    await ask(main, 'window:popScreen', { screen: 'timeline' });
  }
  const timeline = await corvane.window('screen/timeline');
  await expect.poll(() => timeline.title()).toBe('Corvane · Timeline');
  expect(await ask(main, 'window:popped')).toEqual(['timeline']);

  await showOnDesk(main, 'Storylines');
  await main.getByRole('button', { name: '+ New storyline' }).click();
  await main.getByLabel('Storyline title').fill('The Ninth Bell');
  await main.keyboard.press('Enter');
  await timeline.getByText('The Ninth Bell').first().waitFor();
});

test('who knows the address of the windows but lacks their cookie sees the program, nothing of anybody', async () => {
  const { host, port } = new URL((await corvane.window('')).url());
  const statusOf = async (path: string, headers = {}) => {
    const asked = http.get({ port, path, headers: { host, ...headers }, agent: false });
    const [response] = await once(asked, 'response');
    return (response as http.IncomingMessage).resume().statusCode;
  };
  expect(await statusOf('/')).toBe(200);
  for (const path of [
    '/preferences',
    '/cv-asset/maps/1.png',
    '/bridge.js',
    '/assets/..\\preferences',
  ])
    expect(await statusOf(path), path).toBe(403);
  const socket = { origin: `http://${host}`, connection: 'Upgrade', upgrade: 'websocket' };
  expect(await statusOf('/', socket)).toBe(403);
});

test('the browser shows its own menu on texts only', async () => {
  const main = await corvane.window('');
  const hasMenu = (element: Locator) =>
    element.evaluate((element) =>
      element.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true })),
    );
  expect(await hasMenu(main.getByRole('main', { name: 'DM desk' }))).toBe(false);
  expect(await hasMenu(main.getByLabel('Campaign name'))).toBe(true);
});

test('a chosen file is known by its path, and a pasted one gets a path', async () => {
  const main = await corvane.window('');
  const chosen = path.join(userData, 'chosen.txt');
  writeFileSync(chosen, 'every word');
  await main.evaluate(() => document.body.insertAdjacentHTML('beforeend', '<input type="file">'));
  // As the browser's own dialog would: Playwright's way hands over a copy, which lies nowhere.
  const session = await main.context().newCDPSession(main);
  const { result } = await session.send('Runtime.evaluate', {
    expression: 'document.querySelector("input[type=file]")',
  });
  await session.send('DOM.setFileInputFiles', { files: [chosen], objectId: result.objectId });
  const [ofChosen, ofPasted] = await main.evaluate(async () => {
    const [file] = document.querySelector<HTMLInputElement>('input[type=file]')!.files!;
    const pasted = new File(['a picture'], 'image.png');
    return [await window.corvane.pathForFile(file!), await window.corvane.pathForFile(pasted)];
  });
  expect(ofChosen).toBe(chosen);
  expect(path.basename(ofPasted!)).toBe('image.png');
  expect(readFileSync(ofPasted!, 'utf8')).toBe('a picture');
});

test('a crashed page loads again, where it was', async () => {
  await corvane.crash('');
  const main = await corvane.window('');
  await main.getByRole('main', { name: 'DM desk' }).waitFor();
});

test('a killed browser comes back with its windows, the campaign still open, and what was being typed', async () => {
  const name = 'The Crown that the Sea Took';
  await (await corvane.window('')).getByLabel('Campaign name').fill(name);
  await keptInCase({ userData }, name);
  await corvane.killBrowser();
  const main = await corvane.window('');
  await main.getByRole('button', { name: 'Put it back' }).click();
  await expect.poll(() => main.getByLabel('Campaign name').inputValue()).toBe(name);
  await corvane.window('screen/timeline');
});

test('closing the main window stores what is typed, closes the others and ends everything', async () => {
  const main = await corvane.window('');
  await main.getByLabel('Campaign name').fill('The Drowned Crown');
  await Promise.all([once(corvane.core, 'exit'), main.close()]);
  expect(corvane.core.exitCode).toBe(0);
  expect(processes()).toEqual([]);

  const stored = openCampaign(campaign);
  expect(stored.info().name).toBe('The Drowned Crown');
  await stored.close();
});

test('the next start has the windows where they stood', async () => {
  corvane = await startDesktop(userData, screen.env);
  const main = await corvane.window('');
  await main.getByRole('heading', { name: 'Open a campaign' }).waitFor(); // it has asked the core
  const place = () => main.evaluate(() => [screenX, screenY, outerWidth, outerHeight]);
  await main.evaluate(() => resizeTo(300, 700));
  await expect.poll(place).toEqual([80, 50, 720, 700]); // too narrow to use
  await Promise.all([once(corvane.core, 'exit'), main.close()]);

  corvane = await startDesktop(userData, screen.env);
  const next = await corvane.window('');
  await expect
    .poll(() => next.evaluate(() => [screenX, screenY, outerWidth, outerHeight]))
    .toEqual([80, 50, 720, 700]);
  await Promise.all([once(corvane.core, 'exit'), next.close()]);
});

test('a window that stood on a screen which is gone opens on one that is there', async () => {
  const file = path.join(userData, 'profile.json');
  const profile = JSON.parse(readFileSync(file, 'utf8'));
  profile.windows.main.left = 5000;
  writeFileSync(file, JSON.stringify(profile));
  corvane = await startDesktop(userData, screen.env);
  const main = await corvane.window('');
  const session = await main.context().newCDPSession(main);
  const { bounds } = await session.send('Browser.getWindowForTarget');
  expect(bounds).toMatchObject({ left: 440, top: 150, width: 720, height: 700 });
});
