import { existsSync, mkdirSync, renameSync } from 'node:fs';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { ask, hold, type Program, refuse, showOnDesk, startProgram } from './program';

let corvane: Program;
let page: Page;
let campaigns: string;
beforeAll(async () => {
  corvane = await startProgram();
  page = corvane.page;
  campaigns = path.join(corvane.userData, 'campaigns');
  mkdirSync(campaigns);
});
afterAll(() => corvane?.stop());

const campaignName = (window = page) => window.getByLabel('Campaign name');
const recent = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });
const fromSetup = async (entry: string) => {
  await page.getByRole('button', { name: 'Setup' }).click();
  await page.locator('[role^=menuitem]', { hasText: entry }).click();
};
const createCampaign = async (name: string) => {
  await ask(page, 'campaign:create', { name, parent: campaigns });
  await ask(page, 'campaign:close');
  await page.reload();
};

test('a campaign is created by keyboard alone, and its desk opens', async () => {
  await expect
    .poll(() => page.evaluate(() => document.activeElement?.ariaLabel))
    .toBe('Campaign name');
  // Before the desk needs the signs of its buttons.
  await expect
    .poll(() => page.evaluate(() => document.fonts.check('700 12px "Alegreya Sans"', '▶▾')))
    .toBe(true);
  await page.keyboard.type('  The Hollow Tide ');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog', { name: 'Choose where to keep the campaign folder' }).waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.type(campaigns);
  await page.keyboard.press('Enter');

  await page.getByRole('main', { name: 'DM desk' }).waitFor();
  // No heading that is shown can push the whole window up.
  const root = page.locator(':root');
  expect(await root.evaluate((root) => root.scrollHeight - root.clientHeight)).toBe(0);
  expect(await campaignName().inputValue()).toBe('The Hollow Tide');
  expect(existsSync(path.join(campaigns, 'The Hollow Tide', 'campaign.db'))).toBe(true);
});

test('a party is entered by keys, one name after the other', async () => {
  const add = page.getByRole('button', { name: '+ Add a player character' });
  await add.press('Enter');
  await page.keyboard.type('Tamsin Quill\nBror Anvil\n');
  const party = page.locator('.party');
  await party.getByRole('button', { name: /^Bror/ }).waitFor();
  expect(await party.getByText('Tamsin Quill').count()).toBe(1);

  // Whoever has gone on elsewhere before the answer is left there.
  await page.keyboard.type('Ilvane');
  const goOn = await hold(page, 'entity:create');
  await page.keyboard.press('Enter');
  await campaignName().focus();
  await goOn();
  await party.getByText('Ilvane').waitFor();
  expect(await campaignName().evaluate((field) => field === document.activeElement)).toBe(true);
  await page.getByRole('button', { name: 'Done' }).press('Enter');
  await add.and(page.locator(':focus')).waitFor();
});

test('a double click on Start starts the session log, and does not pause it', async () => {
  await page.getByRole('button', { name: 'Start' }).click();
  const pause = page.getByRole('button', { name: 'Pause', exact: true });
  await pause.waitFor();
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  expect(await ask(page, 'campaign:info')).toMatchObject({ recording: { paused: false } });
  await pause.click();
  await expect.poll(() => pause.getAttribute('aria-pressed')).toBe('true');
});

test('a storyline is added, taken back and brought again by keys', async () => {
  await showOnDesk(page, 'Storylines');
  await page.getByRole('button', { name: '+ New storyline' }).click();
  await page.keyboard.type('The Ninth Bell');
  await page.keyboard.press('Control+z'); // the field's own undo, not the campaign's
  await page.getByLabel('Storyline title').fill('The Ninth Bell');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: '+ New storyline' }).click();
  await page.keyboard.press('Enter'); // what was typed stands there again
  const card = page.getByRole('listitem').filter({ hasText: 'The Ninth Bell' });
  await card.waitFor();

  await page.keyboard.press('Control+z');
  await page
    .getByRole('status')
    .filter({ hasText: 'Undid: Added storyline The Ninth Bell' })
    .waitFor();
  await card.waitFor({ state: 'detached' });
  await page.keyboard.press('Control+y');
  await card.waitFor();
});

test('undo can take away the board that is open: the global one shows, and all works on', async () => {
  await page.getByRole('button', { name: 'Open storyline The Ninth Bell on the board' }).click();
  const storyline = page.getByRole('button', {
    name: 'The Ninth Bell',
    exact: true,
    pressed: true,
  });
  await storyline.waitFor();
  await page.keyboard.press('Control+z');
  await page.getByRole('button', { name: 'View all cards', pressed: true }).waitFor();
  expect(await page.getByRole('alert').count()).toBe(0);
  await page.keyboard.press('Alt+ArrowLeft');
  await page.getByRole('main', { name: 'DM desk' }).waitFor();
});

test('two windows on one campaign show the same, and both leave it when one closes it', async () => {
  const other = await corvane.open('');
  await campaignName(other).waitFor();
  await campaignName().fill('The Drowned Crown');
  await campaignName().press('Enter');
  await expect.poll(() => campaignName(other).inputValue()).toBe('The Drowned Crown');
  await page.getByRole('button', { name: 'Lighting' }).click();
  await other.getByRole('button', { name: 'Lighting', pressed: true }).waitFor();
  await page.getByRole('button', { name: 'Lighting' }).click();

  await fromSetup('Close this campaign');
  await page.getByRole('heading', { name: 'Open a campaign' }).waitFor();
  await other.getByRole('heading', { name: 'Open a campaign' }).waitFor();
  await other.close();
});

test('a name that is taken leaves the rename dialog open with what was typed', async () => {
  await createCampaign('Salt Roads');
  await createCampaign('One-shots');
  await page.getByRole('button', { name: 'More for Salt Roads' }).click();
  await page.getByRole('menuitem', { name: 'Rename…' }).click();
  const field = page.getByRole('dialog').getByLabel('Campaign name');
  await field.fill('One-shots');
  await field.press('Enter');
  await page.getByRole('alert').filter({ hasText: 'already' }).waitFor();
  expect(await field.inputValue()).toBe('One-shots');

  await field.fill('Winter');
  await field.press('Enter');
  await recent('Winter').waitFor();
  await expect
    .poll(() => page.evaluate(() => document.activeElement?.ariaLabel))
    .toBe('More for Winter');
  expect(existsSync(path.join(campaigns, 'Winter', 'campaign.db'))).toBe(true);
});

test('a recent campaign whose folder is gone says so and leaves the list', async () => {
  await createCampaign('Lost');
  await recent('Lost').waitFor();
  renameSync(path.join(campaigns, 'Lost'), path.join(campaigns, 'Elsewhere'));
  await recent('Lost').click();
  await page.getByRole('alert').waitFor();
  await expect.poll(() => recent('Lost').count()).toBe(0);
});

test('a double click on a recent campaign opens it, and touches nothing on its desk', async () => {
  await recent('Winter').click();
  await page.getByRole('main', { name: 'DM desk' }).waitFor();
  await page.getByRole('button', { name: 'Setup' }).hover();
  await page.mouse.down({ clickCount: 2 });
  await page.mouse.up({ clickCount: 2 });
  expect(await page.getByRole('menu').count()).toBe(0);
});

test('the program says GM where that is wanted, and DM again', async () => {
  await fromSetup('Say “Game Master”');
  await page.getByRole('main', { name: 'GM desk' }).waitFor();
  await fromSetup('Say “Game Master”');
  await page.getByRole('main', { name: 'DM desk' }).waitFor();
});

test('a screen that was chosen by key takes the keyboard: Tab goes on in its top bar', async () => {
  const visits = [
    ['Board', 'Find or do'],
    ['Timeline', 'Find or do'],
    ['Board', 'Find or do'], // it was kept behind the timeline
    ['Desk', 'Campaign name'],
  ] as const;
  for (const [screen, first] of visits) {
    await page.getByRole('button', { name: screen, exact: true }).press('Enter');
    await page.locator(`[aria-current="page"]:visible`, { hasText: screen }).waitFor();
    await page.keyboard.press('Tab');
    expect(await page.evaluate(() => document.activeElement?.ariaLabel), screen).toBe(first);
  }
});

test('Ctrl+A selects the text of a field, and never the whole window', async () => {
  const selected = () => page.evaluate(() => String(getSelection()));
  await page.getByRole('button', { name: 'Desk', exact: true }).press('Control+a');
  expect(await selected()).not.toContain('Timeline');
  await campaignName().press('Control+a');
  expect(await selected()).toBe(await campaignName().inputValue());
  await fromSetup('Campaign settings');
  await page.getByRole('dialog').locator('select').first().press('Control+a');
  expect(await selected()).not.toContain('Timeline');
  await page.keyboard.press('Escape');
});

test('who comes back to the desk finds its windows scrolled as they were', async () => {
  const size = page.viewportSize()!;
  await page.setViewportSize({ width: 900, height: 420 });
  const go = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await go('Desk');
  const list = await page.getByRole('main', { name: 'DM desk' }).evaluateHandle((desk) =>
    [...desk.querySelectorAll('.dw-win *')].find((part) => {
      part.scrollTop = 30;
      return part.scrollTop === 30;
    }),
  );
  const top = () => list.evaluate((part) => part?.scrollTop);
  // The scroll is told with the next frame.
  await page.evaluate(() => new Promise((done) => requestAnimationFrame(() => setTimeout(done))));
  await go('Library');
  await expect.poll(top).toBe(0);
  await go('Desk');
  await expect.poll(top).toBe(30);
  await page.setViewportSize(size);
});

test('a screen with a window of its own leaves a note in its place until that window closes', async () => {
  const timeline = page.getByRole('button', { name: 'Timeline', exact: true });
  await timeline.click({ button: 'right' });
  const opened = page.context().waitForEvent('page');
  await page.getByRole('menuitem', { name: 'Open in a window of its own' }).click();
  const popup = await opened;
  await popup.getByRole('heading', { name: 'Timeline' }).waitFor();

  await timeline.click();
  await page.getByRole('button', { name: 'Timeline is open in another window' }).waitFor();
  await popup.close();
  await page.getByRole('heading', { name: 'Timeline' }).waitFor();
});

test('a new window goes on where the lost one was, with the way back', async () => {
  const next = await corvane.open('');
  await next.getByRole('heading', { name: 'Timeline' }).waitFor();
  await next.keyboard.press('Alt+ArrowLeft');
  await next.getByRole('main', { name: 'DM desk' }).waitFor();
});

test('a notes window outlives its campaign, and shows the notes of the next', async () => {
  const journal = await corvane.open('journal');
  const notes = journal.getByRole('heading', { name: 'Notes' });
  await notes.waitFor();
  await fromSetup('Close this campaign');
  await journal.getByText('Open a campaign in Corvane first.').waitFor();
  await recent('One-shots').click();
  await notes.waitFor();
  await journal.close();
});

test('a new version says that it is there, and restarts the program only when asked', async () => {
  const allow = await refuse(page, 'app:restartToUpdate');
  await page.evaluate(async () => {
    const { send } = WebSocket.prototype;
    const core = new Promise<WebSocket>((found) => {
      WebSocket.prototype.send = function (message) {
        found(this);
        send.call(this, message);
      };
    });
    void window.corvane.invoke('campaign:info');
    const data = JSON.stringify({ event: 'cv:update-ready', value: '9.9.9' });
    (await core).dispatchEvent(new MessageEvent('message', { data }));
    WebSocket.prototype.send = send;
  });
  await page.getByText('Corvane 9.9.9 is ready: it installs when you close Corvane.').waitFor();
  await page.getByRole('button', { name: 'Restart now' }).click();
  await page.getByRole('alert').waitFor();
  await allow();
});
