import type { Block } from '@shared/notes/blocks';
import type { DmNotes } from '@shared/sessions/dmNotes';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { ask, loggedLines, type Program, refuse, showOnDesk, startProgram } from './program';

let corvane: Program;
let page: Page;
beforeAll(async () => {
  corvane = await startProgram();
  page = corvane.page;
  await ask(page, 'campaign:create', { name: 'The Hollow Tide', parent: corvane.userData });
  await page.reload();
  await showOnDesk(page, 'Session Notes');
  // The whole desk, so that all lines are in sight.
  await page.getByRole('region', { name: 'Session Notes' }).locator('.dw-bar').dblclick();
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
const journal = (window = page) => window.locator('.journal-page');
const line = (text: string) => page.locator('[data-line]', { hasText: text });
const dmNotes = async () => ((await ask(page, 'notes:dm')) as { text: string }).text;
const lines = async () => (await loggedLines(page)).map(({ text }) => text);

test('DM notes keep their form, and what was typed last when the window goes', async () => {
  await journal().click();
  await button('Heading').click();
  await page.keyboard.type('Plans\nMeet at dawn');
  await page.reload();
  await journal().getByRole('heading', { name: 'Plans' }).waitFor();
  expect(await dmNotes()).toBe('## Plans\n\nMeet at dawn');
});

test('notes that can’t be saved stay, and are saved with the next chance', async () => {
  const goOn = await refuse(page, 'notes:set');
  await journal().press('Control+End');
  await page.keyboard.type(' or');
  await page.getByText(/^Not saved/).waitFor();
  await goOn();
  await button('Lighting: day and night').click(); // anywhere else
  await expect.poll(dmNotes).toBe('## Plans\n\nMeet at dawn or');
  await expect.poll(() => page.getByText(/^Not saved/).count()).toBe(0);
});

test('what another window stores meanwhile stays beside what is typed here', async () => {
  const before = (await ask(page, 'notes:dm')) as DmNotes;
  await journal().press('Control+End');
  await page.keyboard.type('!');
  await ask(page, 'notes:set', { text: `Rope\n\n${before.text}`, sessionId: null });
  await button('Lighting: day and night').click();
  await expect.poll(dmNotes).toBe(`Rope\n\n${before.text}!`);
  await journal().getByText('Rope').waitFor();
});

test('what is pasted brings its form along, and nothing from the web', async () => {
  await journal().press('Control+End');
  const paste = (type: string, content: string) =>
    journal().evaluate(
      (page, [type, content]) => {
        const clipboardData = new DataTransfer();
        clipboardData.setData(type, content);
        page.dispatchEvent(
          new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }),
        );
      },
      [type, content] as const,
    );
  await paste(
    'text/html',
    '<img src="https://example.com/spy.png"><b onclick="x()"> noon</b><ul><li>boots</li></ul>',
  );
  expect(await journal().locator('img, [onclick]').count()).toBe(0);
  expect(await journal().locator('b').textContent()).toBe(' noon');
  await journal().getByText('boots').click();
  await journal().press('Control+a');
  await paste('text/plain', '# Old notes\n- **rope**\n- fog');
  expect(await journal().locator('h1, li').allTextContents()).toEqual(['Old notes', 'rope', 'fog']);
  await journal().press('Control+a');
  await page.keyboard.type('Ask about the bell');
  await button('Plain line').click();
});

test('Start writes the DM notes into the first log, and notes go between its lines', async () => {
  await button('Start').click();
  await line('Session 1 began').waitFor();
  await expect.poll(lines).toEqual(['Session 1 began', 'Ask about the bell']);
  await expect.poll(dmNotes).toBe('');

  await button('Add a note at the end…').click();
  await page.keyboard.type('She saw ');
  await page.keyboard.press('Control+b');
  await page.keyboard.type('the seal');
  await page.keyboard.press('Control+b');
  await page.keyboard.press('Enter');
  await button('List').click();
  await page.keyboard.type('on his ring');
  // One press ends this note and begins another.
  await button('Add a note here').nth(1).click();
  await expect.poll(lines).toContain('She saw **the seal**\n- on his ring');
  await page.keyboard.type('He lied');
  await page.keyboard.press('Escape');
  await expect
    .poll(lines)
    .toEqual([
      'Session 1 began',
      'He lied',
      'Ask about the bell',
      'She saw **the seal**\n- on his ring',
    ]);
  await page.reload();
  expect(await line('She saw').locator('b').textContent()).toBe('the seal');
  expect(await line('She saw').locator('li').textContent()).toBe('on his ring');
});

test('a note that can’t be stored is still there to be stored again', async () => {
  const goOn = await refuse(page, 'log:note');
  await button('Add a note at the end…').click();
  await page.keyboard.type('Nobody asked Odo');
  await page.keyboard.press('Escape');
  await page.getByRole('alert').waitFor();
  const note = page.getByLabel('Note', { exact: true });
  await note.and(page.locator(':focus')).waitFor();
  await goOn();
  expect(await note.textContent()).toBe('Nobody asked Odo');
  await page.keyboard.press('Escape');
  await expect.poll(lines).toContain('Nobody asked Odo');
});

test('lines are dragged to another place, put away and brought back', async () => {
  await line('Nobody asked').hover();
  await line('Nobody asked')
    .getByRole('button', { name: 'Move' })
    .dragTo(line('Session 1 began'), { targetPosition: { x: 90, y: 4 } });
  await expect.poll(async () => (await lines())[0]).toBe('Nobody asked Odo');

  await line('He lied').hover();
  await line('He lied').getByRole('button', { name: 'Put away' }).click();
  await line('He lied')
    .getByRole('button', { name: /Bring back/ })
    .click();
  await line('He lied').getByRole('button', { name: 'Put away' }).waitFor();
});

test('the log has a name, and ends the same way in every window', async () => {
  await page.getByText('Session 1 notes').dblclick();
  await page.keyboard.type('The Low Stair\n');
  await button('The Low Stair').waitFor();

  const other = await corvane.open('screen/board');
  await other.getByRole('button', { name: 'Stop' }).click();
  await other.getByRole('button', { name: 'End session and review' }).click();
  await other.getByRole('main', { name: 'Session 1 review' }).waitFor();
  await line('Session 1 ended').waitFor();
  await other.close();

  await button('Start').click();
  await button('Continue previous ▾').click();
  await page.getByRole('menuitem', { name: 'More…' }).click();
  await page.getByLabel('Search logs').fill('stair');
  await button('Continue').click();
  await line('Session 1 went on').waitFor();
});

test('DM notes in a window of their own are those of the evening', async () => {
  const window = await corvane.open('journal');
  await journal(window).click();
  await window.keyboard.type('Odo waters the ale');
  await window.close({ runBeforeUnload: true });
  await expect.poll(dmNotes).toBe('Odo waters the ale');
  await button('+ Open…').click();
  await page.getByRole('menuitem', { name: 'DM notes' }).click();
  await journal().getByText('Odo waters the ale').waitFor();
});

test('whatever DM notes can hold survives that they are written on', async () => {
  const card = crypto.randomUUID();
  const blocks: Block[] = [
    { kind: 'h1', runs: [{ text: 'A <b>& "c"' }] },
    { kind: 'p', runs: [{ text: 'two\nlines\tand ' }, { text: 'all', b: true, i: true, u: true }] },
    { kind: 'read', runs: [{ text: 'Loud', size: 'xl', color: '#8e1b10' }] },
    {
      kind: 'side',
      runs: [{ text: 'Pell', link: card }, { text: ' or ' }, { text: 'Odo', link: '' }],
    },
    { kind: 'bullet', runs: [{ text: 'one' }] },
    { kind: 'number', runs: [{ text: 'first', size: 's' }] },
    { kind: 'number', runs: [{ text: 'second', size: 'l' }] },
    {
      kind: 'table',
      rows: [
        [[{ text: 'a' }], []],
        [[{ text: 'c', i: true }], [{ text: 'd' }]],
      ],
    },
    { kind: 'pic', card, side: 'left' },
    { kind: 'stat', card, layout: 'fold', side: 'right' },
  ];
  const other = await corvane.open('journal');
  await ask(other, 'notes:set', { text: 'as before', blocks });
  await other.close();
  await journal().locator('table').waitFor();
  await journal().getByText('one').click();
  await page.keyboard.press('End');
  await page.keyboard.type('!');
  await button('Lighting: day and night').click();
  await expect.poll(dmNotes).toContain('- one!');
  const { blocks: after } = (await ask(page, 'notes:dm')) as DmNotes;
  expect(after).toEqual(blocks.with(4, { kind: 'bullet', runs: [{ text: 'one!' }] }));
});
