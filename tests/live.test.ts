import type { LiveView, WhereView } from '@shared/sessions/live';
import type { SessionLogView } from '@shared/sessions/sessionLog';
import type { CampaignInfo } from '@shared/store/campaignInfo';
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, loggedLines, type Program, refuse } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const open = campaign.openSession();
    if (open) campaign.endSession(open.id);
    const bryn = campaign.cardsByName().find(({ type }) => type === 'NPC')!;
    const town = campaign.cardsByName().find(({ type }) => type === 'LOCATION')!;
    campaign.updateEntity(bryn.id, { attributes: { location: town.name } });
    const map = campaign.maps()[0]!;
    campaign.log.run('Moved the party', (write) => {
      const stop = { map_id: map.id, x: 0, y: 0, at_min: 0, arrived: true, created_at: '9999' };
      write.insert('party_position', { ...stop, id: 'stop', location_id: town.id });
    });
  });
  page = corvane.page;
  await button('Live').click();
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp, on: Page | Locator = page) =>
  on.getByRole('button', { name, exact: true });
const line = () => page.getByLabel('What just happened');
const logged = () => page.getByLabel('Logged this session');
const health = () => page.getByLabel('Party health').locator('b').first().textContent();

test('a double click starts one session; whoever types on after a line writes the next one', async () => {
  await button(/^Start session \d+$/).dblclick();
  await page.keyboard.type('The lamp in **room #4** went out');
  await expect.poll(() => line().inputValue()).toBe('The lamp in **room #4** went out');
  await page.keyboard.press('Control+Enter');
  await page.keyboard.type('Somebody laughed');
  await logged().getByText('The lamp in room #4 went out').waitFor();
  expect(await line().inputValue()).toBe('Somebody laughed');
  expect(await page.getByRole('dialog').count()).toBe(0);

  const allow = await refuse(page, 'log:add');
  await page.keyboard.press('Control+Enter');
  await page.getByRole('alert').waitFor();
  await expect.poll(() => line().inputValue()).toBe('Somebody laughed');
  await allow();
  await button('Log it').click();
  await logged().getByText('Somebody laughed').waitFor();
});

test('quick presses add up, and one undo takes a whole rest back', async () => {
  const hurt = page.getByRole('button', { name: 'Damage Tamsin Quill by 5' });
  await hurt.dblclick();
  await page.getByLabel('Tamsin Quill: 28 of 45 hit points').waitFor();
  await button('Long rest').click();
  await expect.poll(health).toBe('100%');
  await logged().getByText('Long rest').waitFor();
  await button('Undo: Long rest').click();
  await page.getByLabel('Tamsin Quill: 28 of 45 hit points').waitFor();
  await logged().getByText('Long rest').waitFor({ state: 'detached' });
});

test('typed hit points are stored by Tab as by Enter, and put back by Esc', async () => {
  const value = page.getByTitle('Type what is left, or −4 and +4 for damage and healing').first();
  const name = (await page.locator('.pcard .pc-n').first().textContent())!;
  const typed = page.getByLabel(`${name} hit points`, { exact: true });
  const shown = (hp: number) => page.getByLabel(new RegExp(`^${name}: ${hp} of`)).waitFor();
  await value.click();
  await typed.fill('7');
  await page.keyboard.press('Tab');
  await shown(7);
  await value.click();
  await typed.fill('3');
  await page.keyboard.press('Escape');
  await value.click();
  await typed.fill('+2');
  await page.keyboard.press('Enter');
  await shown(9);
  await button(/^Undo: /).click();
  await button(/^Undo: /).click();
});

test('a logged line that is being corrected is stored when the screen is left', async () => {
  const correct = async (text: string) => {
    await logged().getByText('Somebody laughed').hover();
    await button(
      'Edit entry',
      logged().getByRole('listitem').filter({ hasText: 'Somebody' }),
    ).click();
    await logged().getByLabel('Log text').fill(text);
  };
  await correct('Somebody laughed twice');
  await button('Tables').click();
  await button('Live').click();
  await logged().getByText('Somebody laughed twice').waitFor();
  await correct('Nobody');
  await page.keyboard.press('Escape');
  await logged().getByText('Somebody laughed twice').waitFor();
  await correct('Somebody laughed');
  await button('Save').click();
  await logged().getByLabel('Log text').waitFor({ state: 'hidden' });
  await logged().getByText('Somebody laughed', { exact: true }).waitFor();
});

test('who is here can be met, once', async () => {
  const here = page.locator('[data-part="here"]');
  await here.getByText('Not met').waitFor();
  await here.getByRole('button', { name: 'They meet' }).dblclick();
  await here.getByText('Met', { exact: true }).waitFor();
  await expect.poll(() => logged().getByText(/^Met /).count()).toBe(1);

  const people = async () => ((await ask(page, 'live:view')) as LiveView).people.length;
  const before = await people();
  await here.getByRole('button', { name: 'They met someone new' }).click();
  await page.getByRole('dialog').getByLabel('Name').fill(' dunstan PELL');
  await button('Log the meeting').click();
  await page.getByText('Dunstan Pell has a card already').waitFor();
  expect(await people()).toBe(before);
});

test('a planned scene is ticked by its box only', async () => {
  const scene = page.getByRole('checkbox', { name: 'Played: Ambush on the Low Stair' });
  await page.locator('.now-scene b').click();
  expect(await scene.isChecked()).toBe(false);
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test('nobody travels before they set out; then the live table tells it, and brings them there', async () => {
  const where = async () => (await ask(page, 'live:where')) as WhereView;
  const { place } = await where();
  await page.getByLabel('Heading to').press('Enter');
  await page.keyboard.type('fern');
  await page.keyboard.press('Enter');
  await page.getByText('They want to go to Fernholt').waitFor();
  await button('Set out…').click();
  await button('Confirm travel').click();
  await button('Live').click();
  await page.getByRole('heading', { name: 'On the road' }).waitFor();
  await page.getByText(`from ${place!.name}`).first().waitFor();
  await button('Arrive now').click();
  await page.getByRole('heading', { name: 'Fernholt', exact: true }).waitFor();
  await logged().getByText(`Party travelled from ${place!.name} to Fernholt`).waitFor();
  expect(await logged().getByText('Time passed').count()).toBe(0);
  expect((await where()).headingTo).toBeNull();
});

test('a recap that is refused keeps the session open; one that ended elsewhere still gets its recap', async () => {
  const running = async () => (await ask(page, 'log:view', { sessionId: null })) as SessionLogView;
  await button('End session').click();
  const dialog = page.getByRole('dialog', { name: /^End session/ });
  const recap = dialog.getByLabel('Recap');
  await expect
    .poll(() => recap.inputValue())
    .toMatch(/: The lamp in room #4 went out\n.*: Somebody laughed\n/);
  // What is logged elsewhere meanwhile comes into it, before what is being written here.
  const other = await corvane.open('screen/live');
  await recap.press('Control+End');
  await page.keyboard.type('A good night');
  await ask(other, 'log:add', { kind: 'note', text: 'Pip saw them leave' });
  await page.keyboard.press('Tab');
  await expect.poll(() => recap.inputValue()).toMatch(/: Pip saw them leave\nA good night$/);

  await recap.fill('x'.repeat(50_001));
  await button('End session and review', dialog).click();
  await page.getByRole('alert').waitFor();
  const { session } = await running();
  expect(session!.ended).toBe(false);

  await ask(other, 'session:end', { id: session!.id });
  await other.close();
  await recap.fill('They slept badly.');
  await button('End session and review', dialog).click();
  await page.getByRole('main', { name: /^Session \d+ review$/ }).waitFor();
  const { session: after } = await running();
  const lines = await loggedLines(page);
  expect(after!.recap).toBe('They slept badly.');
  expect(lines.filter(({ text }) => text.endsWith(' ended'))).toHaveLength(1);
});

test('the hit points of new characters are typed one after the other', async () => {
  const { globalBoardId: boardId } = (await ask(page, 'campaign:info')) as CampaignInfo;
  for (const name of ['Ada', 'Bo', 'Cem'])
    await ask(page, 'entity:create', { boardId, type: 'PC', name });
  await button('Live').click();
  await page.getByLabel('Ada hit points', { exact: true }).click();
  await page.keyboard.type('12\n9\n14\n');
  for (const hp of ['Ada: 12 of 12', 'Bo: 9 of 9', 'Cem: 14 of 14'])
    await page.getByLabel(`${hp} hit points`).waitFor();
});
