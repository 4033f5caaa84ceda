import { readFileSync } from 'node:fs';
import type { Block } from '@shared/notes/blocks';
import { blockLines } from '@shared/notes/noteLines';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { ask } from './program';
import { signIn, startSite } from './site/browser';

let corvane: Awaited<ReturnType<typeof startSite>>;
let page: Page;
beforeAll(async () => {
  corvane = await startSite();
  page = corvane.page;
});
afterAll(() => corvane?.stop());

const button = (name: string, on = page) => on.getByRole('button', { name, exact: true });
const goTo = (screen: string, on = page) =>
  on.getByRole('navigation').getByRole('button', { name: screen, exact: true }).click();
const door = () => page.getByRole('dialog', { name: 'Corvane' });
const picture = (name: string, mb: number) => ({
  name,
  mimeType: 'image/png',
  buffer: Buffer.alloc(mb * 1024 * 1024),
});

test('files that don’t fit into the account are not sent, and the sentence says why', async () => {
  await goTo('Encounters');
  await page.getByText('Pictures and maps', { exact: true }).first().click();
  const add = async (...files: ReturnType<typeof picture>[]) => {
    const chooser = page.waitForEvent('filechooser');
    await button('Add pictures…').click();
    await (await chooser).setFiles(files);
  };
  /** A sentence goes again after a while: who waits for it looks before it comes. */
  const addAndHear = (sentence: string, ...files: ReturnType<typeof picture>[]) =>
    Promise.all([page.getByText(sentence).waitFor(), add(...files)]);
  const uploads = () => corvane.site.requests.filter((one) => one === 'POST /api/upload').length;

  corvane.site.trouble.freeMb = 5;
  await addAndHear(
    'Those files are 6 MB; your account has 5 MB free of 500 MB. Remove pictures',
    picture('map.png', 3),
    picture('hall.png', 3),
  );
  expect(uploads()).toBe(0);

  corvane.site.trouble.freeMb = undefined;
  for (const [status, sentence] of [
    [413, 'map.png is too big for the website to take in one go.'],
    [502, 'The website took too long to take map.png (error 502)'],
    [0, 'The upload stopped: check the connection and try again.'],
  ] as const) {
    corvane.site.trouble.broken = { path: '/api/upload', status };
    await addAndHear(sentence, picture('map.png', 1));
  }
  corvane.site.trouble.broken = undefined;
  await add(picture('map.png', 1));
  await page.getByText('map.png', { exact: true }).waitFor();
});

test('an answer that is none, and a line that drops, are sentences', async () => {
  for (const [status, sentence] of [
    [502, 'The website did not answer properly (error 502). Try again in a moment.'],
    [0, 'The connection to the website dropped. Try again in a moment.'],
  ] as const) {
    corvane.site.trouble.broken = { path: '/api/call/app:about', status };
    await expect(ask(page, 'app:about')).rejects.toThrow(sentence);
  }
  corvane.site.trouble.broken = undefined;
});

test('who is signed out while writing signs in and has every word', async () => {
  const id = (await ask(page, 'notedoc:create', { title: 'Tonight' })) as string;
  const stored = async () => {
    const content = (await ask(page, 'notedoc:content', { id })) as { blocks: Block[] };
    return blockLines(content.blocks).join(' ');
  };
  // The door can come before the button is pressed: any request of the page brings it.
  const save = () => button('✓ Save').dispatchEvent('click');
  await goTo('Notes');
  await page.locator('.tree-row', { hasText: 'Tonight' }).click();
  await button('Write on it').click();
  await page.keyboard.type('The lamp was lit from inside.');
  corvane.site.signOutAll();
  await save();
  await door().getByText('What you were writing is kept.').waitFor();
  await signIn(page);
  await expect.poll(stored).toContain('The lamp was lit from inside.');

  // The same when the browser has thrown the page away meanwhile.
  await button('✎ Edit').click();
  await page.keyboard.type('Nobody went up. ');
  corvane.site.signOutAll();
  await save();
  await door().waitFor();
  await page.reload();
  await door().getByText('What you were writing is kept.').waitFor();
  await signIn(page);
  await expect.poll(stored).toContain('Nobody went up.');

  // Who signs in instead gets nothing of it.
  await page.locator('.tree-row', { hasText: 'Tonight' }).waitFor();
  await button('✎ Edit').click();
  await page.keyboard.type('For Mara only. ');
  corvane.site.signOutAll();
  await save();
  await button('New account').click();
  await page.getByLabel('E-mail').fill('odo@example.org');
  await page.getByLabel('Password').fill('another lamp');
  await button('Create account').click();
  await door().waitFor({ state: 'detached' });
  await page.locator('.tree-row', { hasText: 'Tonight' }).waitFor();
  expect(await stored()).not.toContain('For Mara only.');
  corvane.site.signOutAll();
  await page.reload();
  await signIn(page);
});

test('a screen has one window, and a browser that stops it is told of', async () => {
  await goTo('Board');
  const popUp = page.waitForEvent('popup');
  await ask(page, 'window:popScreen', { screen: 'board' });
  const board = await popUp;
  await board.getByText('Board').first().waitFor();
  await ask(page, 'window:popScreen', { screen: 'board' });
  expect(corvane.context.pages()).toHaveLength(2);
  await board.close();

  await page.evaluate(() => {
    window.open = () => null;
  });
  await expect(ask(page, 'window:popScreen', { screen: 'board' })).rejects.toThrow(
    'Your browser stopped the new window. Allow pop-ups for localhost, then try again.',
  );
});

test('what a desktop saves or shows in a folder, a browser downloads', async () => {
  const download = async (press: () => Promise<void>) => {
    const coming = page.waitForEvent('download');
    await press();
    return (await coming).suggestedFilename();
  };
  await goTo('Notes');
  await page.getByRole('button', { name: 'Save as…' }).click();
  expect(await download(() => page.getByRole('menuitem', { name: /PDF/ }).click())).toBe(
    'Tonight.pdf',
  );
  await page.getByText('Saved Tonight.pdf').waitFor();

  await button('Setup').click();
  await page.getByRole('menuitem', { name: 'Backups' }).hover();
  await page.getByRole('menuitem', { name: 'Save as ZIP file' }).click();
  expect(await download(() => button('Download').click())).toMatch(/^The Hollow Tide.*\.zip$/);
});

test('no page has a file read that is not the account’s', async () => {
  const asked = ask(page, 'notes:import', { paths: ['/etc/hostname'] });
  await expect(asked).rejects.toThrow('That file is not among yours');
});

test('a free picture of the website joins the campaign’s own', async () => {
  await goTo('Library');
  await page.getByText('Pictures', { exact: true }).first().click();
  await page.getByRole('button', { name: 'Free pictures from Corvane' }).click();
  await button('Add to this campaign').click();
  await page.getByText('Added A good dog to this campaign’s pictures (Art).').waitFor();
  const { pictures } = (await ask(page, 'pictures:view')) as { pictures: { folder: string }[] };
  expect(pictures.filter(({ folder }) => folder === 'Art')).toHaveLength(1);
});

test('a campaign is downloaded whole, brought back, deleted and restored', async () => {
  const download = page.waitForEvent('download');
  await button('Setup').click();
  await page.getByRole('menuitem', { name: 'Download campaign' }).click();
  const file = await (await download).path();
  await button('Setup').click();
  await page.getByRole('menuitem', { name: 'Close this campaign' }).click();

  const chooser = page.waitForEvent('filechooser');
  await button('Upload a campaign (.zip or .rar)…').click();
  await (await chooser).setFiles({
    name: 'The Hollow Tide.zip',
    mimeType: 'application/zip',
    buffer: readFileSync(file),
  });
  await goTo('Notes');
  await page.locator('.tree-row', { hasText: 'Tonight' }).waitFor();

  await button('Setup').click();
  await page.getByRole('menuitem', { name: 'Delete this campaign…' }).click();
  await button('Confirm delete').click();
  await page.getByRole('heading', { name: 'Deleted campaigns' }).waitFor();
  await button('Restore').click();
  await goTo('Notes');
  await page.locator('.tree-row', { hasText: 'Tonight' }).waitFor();
});

test('the account shows who is in, and what is left', async () => {
  await button('Setup').click();
  await page.getByRole('menuitem', { name: 'Close this campaign' }).click();
  await page.getByRole('heading', { name: 'Storage' }).waitFor();
  await page.getByText('mara@example.org').waitFor();
  await button('Sign out').click();
  await door().waitFor();
  await button('Try as a guest').click();
  await page.getByText('You are trying Corvane as a guest').waitFor();
  await button('Upload a campaign (.zip or .rar)…').click();
  await door().getByText('Files need an account of your own.').waitFor();
  await button('Not now').click();
  await page.getByLabel('Campaign name').fill('Salt Roads of Ilmar');
  await button('Create…').click();
  await goTo('Board');
});
