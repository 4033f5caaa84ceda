import type { FindEntry } from '@shared/store/findEntry';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, hold, type Program } from './program';
import { openPanel } from './sidePanel';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await page.locator('.screen-find').waitFor();
});
afterAll(() => corvane?.stop());

const palette = () => page.getByRole('dialog', { name: 'Find or do' });
const find = async (text: string) => {
  await page.keyboard.press('Control+k');
  await page.keyboard.type(text);
};
const clockMin = async () => ((await ask(page, 'campaign:info')) as { clockMin: number }).clockMin;

test('a card is found by name; next time it stands first, and Tab shows it on the board', async () => {
  const goOn = await hold(page, 'find:index');
  await find('oriel');
  await palette().getByText('Looking…').waitFor();
  await page.keyboard.press('Enter'); // quicker than what is found
  await goOn();
  await page.locator('.identity [value="Mother Oriel Thax"]').waitFor();

  await page.keyboard.press('Control+f');
  expect(await palette().getByRole('option').first().textContent()).toMatch(/^Mother Oriel Thax/);
  await page.keyboard.press('Control+f'); // with a dialog open the keys do nothing
  await page.keyboard.press('Tab');
  await page.locator('.desk-screen[data-screen="board"]').waitFor();
  await expect
    .poll(() => page.getByLabel('Name', { exact: true }).inputValue())
    .toBe('Mother Oriel Thax');
  expect(await palette().count()).toBe(0);
});

test('what is typed after Enter is for what opens, also while Find still looks; else it stays there', async () => {
  for (const [words, field] of [
    ['new npc', page.locator('[id$=-name]:focus')],
    ['@xyzzy', page.getByRole('combobox', { name: 'Find' })],
  ] as const) {
    const goOn = await hold(page, 'find:index');
    await find(words);
    await page.keyboard.press('Enter');
    await page.keyboard.type('Odo');
    await goOn();
    await expect.poll(() => field.inputValue()).toBe(words === '@xyzzy' ? '@xyzzyOdo' : 'Odo');
  }
  await page.keyboard.press('Escape');
  await page.keyboard.press('Alt+ArrowLeft');
});

test('a card is found by the name that is still being typed', async () => {
  const name = page.getByLabel('Name', { exact: true });
  await name.fill('Sister Thurible');
  await find('thurible');
  await page.keyboard.press('Enter');
  await page.locator('.identity [value="Sister Thurible"]').waitFor();
  await page.getByRole('button', { name: /^Undo/ }).click();
  await page.locator('.identity [value="Mother Oriel Thax"]').waitFor();
  await page.keyboard.press('Alt+ArrowLeft');
});

test('a card shown on a board that has a window of its own is shown in that window', async () => {
  const other = await corvane.open('screen/board');
  await openPanel(other, 'Inspector');
  await find('jory');
  await page.keyboard.press('Tab');
  await page.getByRole('button', { name: 'Board is open in another window' }).waitFor();
  await expect.poll(() => other.getByLabel('Name', { exact: true }).inputValue()).toBe('Jory Pell');
  await other.close();
  await page.keyboard.press('Alt+ArrowLeft');
});

test('a rule is looked up over the screen, and Esc leads back to it', async () => {
  const other = await corvane.open('screen/desk-party');
  await other.getByText('Tamsin Quill').waitFor();
  await other.keyboard.press('Control+k');
  await other.keyboard.type('fireball');
  await other.keyboard.press('Enter');
  const rule = (name: string) => other.getByRole('dialog').getByRole('heading', { name }).first();
  await rule('Fireball').waitFor();
  await other.keyboard.type('grappled'); // the next one
  await rule('Grappled').waitFor();
  await other.keyboard.press('Escape'); // empties the search
  await other.keyboard.press('Escape');
  await other.getByRole('dialog').waitFor({ state: 'detached' });
  await other.getByText('Tamsin Quill').click({ trial: true });
  await other.close();
});

test.for([
  ['loot', 'Loot (CR 0–4)'],
  ['surroundings', 'Surroundings'],
  ['countdown', 'Countdown'],
  ['quick enc', 'Quick encounter'],
  ['fill a', 'Fill a tavern'],
  ['campaign sett', 'Campaign settings'],
] as const)('“%s” finds %s', async ([typed, name]) => {
  await find(typed);
  await palette().getByRole('option', { name }).first().waitFor();
  await page.keyboard.press('Escape');
});

test('what was chosen before and is gone says so, and nothing else opens in its place', async () => {
  const index = (await ask(page, 'find:index')) as FindEntry[];
  const fight = index.find((entry) => entry.kind === 'card' && entry.encounter)!;
  const secret = index.find(({ kind }) => kind === 'secret')!;
  const note = index.find(({ kind }) => kind === 'note')!;
  await ask(page, 'secret:remove', { id: secret.id });
  await ask(page, 'notedoc:setStatus', { id: note.id, status: 'defunct' });
  await ask(page, 'entity:setStatus', { id: fight.id, status: 'defunct' });
  const elsewhere: FindEntry[] = [
    { kind: 'card', id: 'elsewhere', name: 'Perrin Voss', detail: '', type: 'NPC' },
    { kind: 'session', id: '77', name: 'Session Prep 77', detail: 'Session Prep' },
  ];
  const recent = [fight, secret, note, ...elsewhere];
  await page.evaluate((recent) => {
    localStorage.setItem('cv.recent', JSON.stringify(recent));
  }, recent);
  const screen = page.locator('.desk-screen[data-screen="board"]');
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  for (const { name } of recent.toReversed()) {
    await find('');
    await palette().getByRole('option').filter({ hasText: name }).first().click();
    if (name === fight.name) break;
    const said = name === 'Perrin Voss' ? 'That card isn’t in this campaign' : name.slice(0, 60);
    await page.getByRole('alert').filter({ hasText: said }).waitFor();
    expect([await screen.count(), await page.getByRole('dialog').count()]).toEqual([1, 0]);
  }
  await page.locator('.identity').getByText('In History').waitFor();
  expect(await page.locator(`.identity [value="${fight.name}"]`).count()).toBe(1);
  for (let step = 0; step < 3; step++) await ask(page, 'history:undo');
});

test('a secret is found by its words, and a topic of the help by what it says', async () => {
  await find('call edrik home');
  await page.keyboard.press('Enter');
  const secret = page.getByRole('dialog', { name: 'Secret' });
  await expect
    .poll(() => secret.getByLabel('The secret').inputValue())
    .toContain('to call Edrik home');
  await page.keyboard.press('Escape');

  await find('lies in one folder');
  await page.keyboard.press('Enter');
  const help = page.getByRole('complementary', { name: 'Help' });
  const topic = help.getByRole('heading', { name: 'Saving, backups and the campaign folder' });
  await topic.waitFor();
  await help.getByRole('button', { name: 'All topics' }).click();
  await find('lies in one folder');
  await page.keyboard.press('Enter');
  await topic.waitFor();
  await page.keyboard.press('F1');
});

test('a typed step moves the clock; more than a day asks, and more than a year is refused', async () => {
  const before = await clockMin();
  await find('+2h');
  await page.keyboard.press('Enter');
  await expect.poll(clockMin).toBe(before + 120);

  await find('+3d');
  await page.keyboard.press('Enter');
  const question = page.getByRole('dialog', { name: 'Move clock?' });
  await question.getByText('Advance time 3 days?').waitFor();
  await page.keyboard.press('Escape');
  await find('+400d');
  await palette().getByText('Advance time 400 days').click();
  await question.getByRole('button', { name: 'Move clock' }).click();
  await page.getByRole('alert').filter({ hasText: 'at most a year' }).waitFor();
  expect(await clockMin()).toBe(before + 120);
});

test('a short rest from Find takes an hour, and its message takes it back', async () => {
  const before = await clockMin();
  await find('short rest');
  await palette()
    .getByRole('option', { name: /^Short rest/ })
    .click();
  await expect.poll(clockMin).toBe(before + 60);
  await page.getByRole('dialog', { name: 'Start a session log?' }).waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('status').getByRole('button', { name: 'Undo' }).click();
  await expect.poll(clockMin).toBe(before);
});

test('">" lists what Find can do; a click does it, and a new card is ready for its name', async () => {
  await page.getByRole('button', { name: 'Find or do' }).click();
  await page.keyboard.type('>');
  const actions = palette().getByRole('group', { name: 'Actions' }).getByRole('option');
  await actions.filter({ hasText: 'Undo' }).waitFor();
  const others = async () =>
    (await palette().getByRole('option').count()) - (await actions.count());
  await expect.poll(others).toBe(0);

  await page.keyboard.type('new quest');
  await actions.first().click();
  await page.locator('.identity [value="New Quest"]').waitFor();
  await page.locator('[id$=-name]:focus').waitFor();
  await page.keyboard.type('Who rings the ninth bell?');
  await page.keyboard.press('Enter');
  await page.locator('.identity [value="Who rings the ninth bell?"]').waitFor();
});

test('the help finds its topics, and stands beside a dialog that opens', async () => {
  await page.keyboard.press('F1');
  await page.keyboard.type('text size');
  await page.keyboard.press('Enter');
  const help = page.getByRole('complementary', { name: 'Help' });
  await help.getByRole('heading', { name: 'Text size' }).waitFor();

  await find('');
  await help.getByRole('button', { name: 'All topics' }).click();
  await page.keyboard.press('Escape');
  await expect.poll(() => help.count()).toBe(0);
  expect(await palette().isVisible()).toBe(true);
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'Setup' }).click();
  await page.getByRole('menuitem', { name: 'Help' }).click();
  await help.getByRole('button', { name: 'Board' }).click();
  await page.keyboard.press('F1');
  await expect.poll(() => help.count()).toBe(0);
});

test('a look that is set for the board shows in every window, but not in a dialog over it', async () => {
  const other = await corvane.open('screen/board');
  await openPanel(other, 'Inspector');
  const boardField = (window: Page) => window.getByLabel('Find on this board');
  const look = (field: ReturnType<typeof boardField>) =>
    field.evaluate((field) => [getComputedStyle(field).backgroundColor, field.clientHeight]);
  await boardField(other).waitFor();
  const plain = await look(boardField(other));

  const fields = { mode: 'custom', values: { fieldBg: '#ffffff', fieldH: 40 } };
  await page.evaluate(
    (styles) => {
      localStorage.setItem('cv.screenStyle', styles);
    },
    JSON.stringify({ board: { fields } }),
  );
  await expect.poll(() => look(boardField(other))).toEqual(['rgb(255, 255, 255)', 38]);
  await other.getByRole('button', { name: 'Find or do' }).click();
  const [colour] = await look(other.getByLabel('Find', { exact: true }));
  expect(colour).toBe(plain[0]);
  await other.close();
});

test('Find leads to the search through the notes, also where their list is hidden', async () => {
  const seek = async (words: string) => {
    await find(words);
    await palette()
      .getByRole('option', { name: /^Search your notes/ })
      .click();
    await expect.poll(() => page.getByLabel('Search all notes').inputValue()).toBe(words);
  };
  await seek('whistles');
  await page.getByRole('button', { name: 'Hide the notes list' }).click();
  await seek('the lamp');
});
