import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program, refuse } from './program';

/** Stands in the names and texts that players must never get. */
const SECRET = 'Zzyx';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const card = (name: string) => campaign.cardsByName().find((other) => other.name === name)!.id;
    const map = campaign.maps()[0]!.id;
    campaign.moveParty({ mapId: map, x: 620, y: 620, minutes: 0 });
    campaign.addGroup({ mapId: map, x: 640, y: 620, name: `${SECRET} caravan` });
    campaign.updateEntity(card('Vessary'), { attributes: { notes: SECRET, description: SECRET } });
    const spy = { name: `${SECRET} Rook`, type: 'NPC', place: false } as const;
    campaign.createEntity({ ...spy, attributes: { location: 'Vessary' } });
    campaign.setDmNotes({ text: SECRET });
    campaign.startSession();
    campaign.addLog({ kind: 'meeting', text: '', entityId: card('Wren Saltwife') });
    campaign.addLog({ kind: 'fight', text: 'Ghouls on the stair' });
    campaign.shiftClock(24 * 60);
  });
  page = corvane.page;
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp, on: Page | Locator = page) =>
  on.getByRole('button', { name, exact: true });
const change = (name: string) => page.getByRole('listitem', { name });

test('the players’ window is sent what the party knows, and nothing else', async () => {
  const players = await page.context().newPage();
  const received: (string | Promise<string>)[] = [];
  players.on('websocket', (socket) =>
    socket.on('framereceived', ({ payload }) => received.push(payload.toString())),
  );
  players.on('response', (response) => received.push(response.text().catch(() => '')));
  // Find keeps the last names that were looked for on this computer.
  const looked = { kind: 'card', id: 'a', name: SECRET, detail: '', type: 'NPC' };
  await page.evaluate(
    (entry) => localStorage.setItem('cv.recent', JSON.stringify([entry])),
    looked,
  );
  await page.reload();
  await players.goto(new URL('#players', page.url()).href);
  await players.getByText('A stranger', { exact: true }).first().waitFor();
  await players
    .getByRole('region', { name: /^Map of/ })
    .getByText('Vessary')
    .waitFor();

  // A change in the game master's window reaches it.
  await button('Live').click();
  await button('+1 h: Clock forward one hour').click();
  await players.getByText('22:40').waitFor();
  await players.keyboard.press('Control+k');
  await players.keyboard.press('Control+z');
  const all = (await Promise.all(received)).join('\n');
  expect(all).toContain('Mother Oriel Thax');
  expect(all).not.toContain(SECRET);
  expect(all).not.toContain('Wren Saltwife');
  await players.close();
  await button('−1 h: Clock back one hour').click();
});

test('the review opens when the session ends; a change is approved with what was chosen', async () => {
  await button('Live').click();
  await button('End session').click();
  await button('End session and review').click();
  const heir = change('The Heir of Gullhallow · Act II outcome');
  await button('Choose…', heir).click();
  const ownWords = heir.getByLabel('How it ended, in your own words');
  await ownWords.fill('Kesh shows the ring');
  const wren = change('Wren Saltwife · what the party knows');
  await button('Edit', wren).click();
  await button('Choose…', heir).click();
  expect(await ownWords.inputValue()).toBe('Kesh shows the ring');
  await heir.getByLabel('It ended with').selectOption({ index: 1 });
  await button('Approve this outcome', heir).dblclick();
  await heir.getByText('Approved').waitFor();

  await button('Edit', wren).click();
  await wren.getByText('Location', { exact: true }).click();
  await button('Approve', wren).last().click();
  await wren.getByText('Known to party: Name', { exact: true }).waitFor();

  await button('Hard').click();
  await page.getByRole('button', { name: 'Hard', pressed: true }).click();
  await expect
    .poll(() => page.getByRole('button', { pressed: true, name: 'Hard' }).count())
    .toBe(0);
});

test('what was approved shows on the players’ screen; Esc leads back, and no other key tells more', async () => {
  await button('Live').click();
  await button('Players’ view').click();
  const shown = page.getByLabel('What you know');
  await shown.getByText('Wren Saltwife').waitFor();
  await page.keyboard.press('Control+z');
  await page.keyboard.press('Control+k');
  expect(await page.getByRole('dialog').count()).toBe(0);
  await page.keyboard.press('Escape');
  await button('Review').first().click();
  await change('Wren Saltwife · what the party knows').getByText('Approved').waitFor();
});

test('a recap that is being typed counts for the buttons beside it', async () => {
  const recap = page.getByLabel('Recap', { exact: true });
  await recap.fill('They slept badly.');
  await button('Fill from the session').click();
  const draft = page.getByRole('region', { name: 'Summary draft' });
  await recap.fill('They slept.');
  await button('Add below mine', draft).click();
  await draft.waitFor({ state: 'hidden' });
  await expect.poll(() => recap.inputValue()).toMatch(/^They slept\.\n\n.*They met Wren Saltwife/);

  await recap.fill('Nobody slept.');
  await page.getByText('Player-safe version').click();
  expect(await page.getByLabel('Player-safe recap').inputValue()).toBe('');
  await button('Draft from the log').click();
  await expect
    .poll(() => page.getByLabel('Player-safe recap').inputValue())
    .toContain('The party met Wren Saltwife.');
  await page.getByLabel('Player-safe recap').fill('Told in my own words.');
  await button('Draft from the log').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();
  expect(await page.getByLabel('Player-safe recap').inputValue()).toBe('Told in my own words.');
  await page.getByText('Player-safe version').click();
  await expect.poll(() => recap.inputValue()).toBe('Nobody slept.');
});

test('a session that is undone names what goes with it; one press brings all back, also later', async () => {
  await ask(page, 'prep:create', { number: 20 });
  const allow = await refuse(page, 'review:undoSession');
  const recap = page.getByLabel('Recap', { exact: true });
  await recap.click();
  await page.keyboard.type('!');
  const typed = await recap.inputValue();
  await button('Undo whole session').click();
  const dialog = page.getByRole('dialog', { name: 'Undo session 13?' });
  await dialog.getByText('Started the prep sheet for session 20').waitFor();
  await page.keyboard.press('Control+z'); // takes no letters back behind the dialog
  expect(await recap.inputValue()).toBe(typed);
  await button('Undo whole session', dialog).click();
  await page.getByRole('alert').waitFor();
  await allow();
  await button('Undo whole session', dialog).click();
  await page.getByText('Took back session 13 and all since').waitFor();
  await page.getByRole('group', { name: 'Desk' }).waitFor();
  await ask(page, 'clock:shift', { minutes: 60 });
  await page.getByRole('navigation').getByRole('button', { name: 'Live', exact: true }).click();
  const sessions = page.locator('[data-part=sessions]');
  await sessions.getByText('Moved the clock forward 1 h').waitFor();
  await button('Bring it all back', sessions).click();
  await sessions.getByText('Session 13', { exact: true }).waitFor();
});
