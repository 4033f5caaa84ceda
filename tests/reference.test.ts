import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, type Program, refuse, showOnDesk } from './program';
import { aPack, aSpell } from './rulePacks';

let corvane: Program;
let page: Program['page'];
beforeAll(async () => {
  corvane = await startExample((campaign) => {
    const rules = [
      { id: 'r1', chapter: 'Tides', title: 'Bell-sick', source: '', text: 'Count past **eight**.' },
    ];
    const spells = [
      aSpell({ key: 's1', name: 'A+B (x)', duration: 'Concentration, up to 1 minute' }),
      aSpell({ key: 's2', name: 'constructor', desc: '' }),
    ];
    campaign.importHomebrew(aPack({ rules, spells }), { id: randomUUID(), file: '', prefer: [] });
  });
  page = corvane.page;
  await deskWindow('Rules').waitFor();
});
afterAll(() => corvane?.stop());

const deskWindow = (name: string) => page.getByRole('region', { name, exact: true });
const search = () => deskWindow('Rules').getByRole('searchbox');
const open = (name: string) => deskWindow(name).locator('[aria-expanded="true"]');

/** Chooses the first answer of Find. */
async function find(words: string): Promise<void> {
  await page.keyboard.press('Control+k');
  await page.getByRole('combobox', { name: 'Find' }).fill(words);
  await page.locator('.result.is-picked').waitFor();
  await page.keyboard.press('Enter');
}

test('a rule lies open while its name is typed, and its words say what they mean', async () => {
  await search().fill('grappling');
  const rule = deskWindow('Rules').getByRole('article', { name: 'Grappling', exact: true });
  const word = rule.getByRole('button', { name: 'Grappled' }).first();
  await word.hover();
  const tip = page.getByRole('tooltip');
  await tip.getByText('Condition').waitFor();
  const box = (await tip.boundingBox())!;
  expect(box.x).toBeGreaterThanOrEqual(0);
  await page.mouse.move(700, 10);
  await tip.waitFor({ state: 'hidden' });

  // The next one by key, then to its tab, where the words still stand.
  await search().press('ArrowDown');
  await deskWindow('Rules').getByRole('article', { name: 'Grappler' }).waitFor();
  await search().press('Enter');
  await expect.poll(() => open('Rules').textContent()).toContain('Grappler');
  await search().press('Escape');
  expect(await search().inputValue()).toBe('');
  await deskWindow('Rules').getByRole('button', { name: 'Combat' }).waitFor();
});

test('words that match nothing say so, and so do 200 letters', async () => {
  for (const words of ['xyzzy', 'x'.repeat(200)]) {
    await search().fill(words);
    await deskWindow('Rules').getByText(`Nothing found for “${words}”`).waitFor();
  }
  await search().fill('');
});

test('spells are told by level, class and words of either spelling', async () => {
  await showOnDesk(page, 'Spells');
  const spells = deskWindow('Spells');
  await spells.getByText('341 of 341 spells (the rules and your rule books)').waitFor();
  await spells.getByLabel('Spell level').selectOption('Level 3');
  await spells.getByText('42 of 341 spells').waitFor();
  await spells.getByLabel('Class', { exact: true }).selectOption('Wizard');
  await spells.getByText('29 of 341 spells').waitFor();
  await spells.getByLabel('Class', { exact: true }).selectOption('Any class');
  await spells.getByLabel('Spell level').selectOption('Any level');
  await spells.getByRole('searchbox').fill('colour spray');
  await expect.poll(() => open('Spells').textContent()).toContain('Color Spray');
});

test('homebrew is a rule like any other, and is written anew where it is read', async () => {
  const spells = deskWindow('Spells');
  for (const name of ['constructor', 'A+B (x)']) {
    await spells.getByRole('searchbox').fill(name);
    await expect.poll(() => open('Spells').textContent()).toContain(name);
  }
  await spells.getByText('Concentration, 1 minute', { exact: true }).waitFor();

  const rules = deskWindow('Rules');
  await search().fill('bell-sick');
  await rules.getByRole('button', { name: 'Edit this homebrew entry' }).click();
  const text = rules.getByLabel('Text', { exact: true });
  await text.fill('Count to **nine**.');
  const goOn = await refuse(page, 'homebrew:updateEntry');
  await rules.getByRole('button', { name: 'Save' }).click();
  await rules.getByRole('alert').waitFor();
  expect(await text.inputValue()).toBe('Count to **nine**.');
  await goOn();
  await rules.getByRole('button', { name: 'Save' }).click();
  await rules.getByText('Count to nine.').waitFor();

  // What is typed stays, also when another rule is opened instead of saving.
  await rules.getByRole('button', { name: 'Edit this homebrew entry' }).click();
  await text.fill('Count to ten.');
  await search().fill('grappling');
  await rules.getByRole('article', { name: 'Grappling', exact: true }).waitFor();
  await search().fill('bell-sick');
  await rules.getByText('Count to ten.').waitFor();
  const { log } = (await ask(page, 'history:view')) as { log: { label: string }[] };
  expect(log[0]!.label).toBe('Edited Bell-sick in the homebrew Salt and Bone');

  // Under a name that the search doesn't find, it stays open.
  await rules.getByRole('button', { name: 'Edit this homebrew entry' }).click();
  await rules.getByLabel('Name', { exact: true }).fill('Toll fever');
  await rules.getByRole('button', { name: 'Save' }).click();
  await rules.getByRole('article', { name: 'Toll fever' }).getByText('Count to ten.').waitFor();
  await page.keyboard.press('Control+z');
  await rules.getByRole('article', { name: 'Bell-sick' }).getByText('Count to ten.').waitFor();
});

test('Find opens a condition on the desk, and whoever opens another one keeps it, in sight', async () => {
  await page.getByRole('button', { name: 'Desk', exact: true }).click();
  await find('blinded');
  await expect.poll(() => open('Conditions').innerText()).toBe('Blinded');
  await open('Conditions').click();
  const low = await deskWindow('Conditions').evaluate((element) => {
    element.style.height = '200px';
    return element.getBoundingClientRect().bottom;
  });
  await deskWindow('Conditions').getByRole('button', { name: 'Prone' }).click();
  await page.waitForTimeout(400);
  expect(await open('Conditions').innerText()).toBe('Prone');
  const rules = deskWindow('Conditions').getByRole('article', { name: 'Prone' });
  await expect.poll(async () => (await rules.boundingBox())!.y).toBeLessThan(low - 80);
});

test('a spell is found by the name it had, and leads to the schools of magic', async () => {
  await page.keyboard.press('Control+k');
  await page.getByRole('combobox', { name: 'Find' }).fill('Leomund');
  const found = page.getByRole('listbox', { name: 'Results' }).getByRole('option');
  await expect
    .poll(() => found.allTextContents())
    .toEqual([
      "Secret ChestLevel 4 spell · was Leomund's Secret Chest",
      "Tiny HutLevel 3 spell · was Leomund's Tiny Hut",
      'Search your notes for “leomund”Action · Also recaps and what was logged',
    ]);
  await page.keyboard.press('Escape');
  await find('counterspell');
  await deskWindow('Spells').getByRole('button', { name: 'Rules › Magic' }).click();
  await expect.poll(() => open('Rules').textContent()).toContain('Schools of magic');
  // Other words are looked for in all tabs again.
  await search().fill('web');
  await deskWindow('Rules').getByRole('article', { name: 'Web', exact: true }).waitFor();
});

test('Find opens a creature of the rules, also by its old name', async () => {
  await find('thug');
  await deskWindow('Rules').getByText('5d8 + 10').waitFor(); // its hit points
  await expect.poll(() => open('Rules').textContent()).toContain('Tough');
});

test('tabs without room are in a menu, and a low window has a list', async () => {
  const tabs = () => deskWindow('Rules').getByRole('tab').allTextContents();
  await search().fill('');
  await deskWindow('Rules').getByRole('button', { name: 'More tabs' }).click();
  await page.getByRole('menuitem', { name: 'Items' }).click();
  const shown = await tabs();
  expect(shown[0]).toBe('Rules');
  expect(shown.at(-1)).toBe('Items');
  await deskWindow('Rules').evaluate((element) => {
    element.style.flex = 'none';
    element.style.height = '250px';
  });
  const list = deskWindow('Rules').getByLabel('Show in this window');
  await expect.poll(() => list.inputValue()).toBe('items');
  expect(await tabs()).toEqual([]);
});
