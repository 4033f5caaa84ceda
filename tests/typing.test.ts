import type { PrepScreenView, PrepView } from '@shared/sessions/prep';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startExample } from './example/startExample';
import { ask, hold, keptInCase, type Program } from './program';

let corvane: Program;
let page: Page;
/** The cards that there were. */
let names: string[];
beforeAll(async () => {
  corvane = await startExample();
  page = corvane.page;
  await button('Board').waitFor();
  names = await cardNames();
  // A core that thinks about everything for a moment.
  await page.evaluate(() => {
    const { send } = WebSocket.prototype;
    WebSocket.prototype.send = function (message) {
      setTimeout(() => send.call(this, message), 150);
    };
  });
});
afterAll(() => corvane?.stop());

const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true });
/** As quick as a hand that knows what comes next. */
const type = (text: string) => page.keyboard.type(text, { delay: 40 });
const find = async (text: string) => {
  await page.keyboard.press('Control+k');
  await type(`${text}\n`);
};
const choose = async (opener: string, item: string) => {
  await button(opener).click();
  await page.getByRole('menuitem', { name: item, exact: true }).click();
};
const focused = () =>
  page.evaluate(() => {
    const at = document.activeElement as HTMLInputElement;
    return at.value ?? at.textContent;
  });
const cardNames = async () =>
  ((await ask(page, 'links:view')) as { cards: { name: string }[] }).cards.map(({ name }) => name);

test.each<{ what: string; open: () => Promise<unknown>; typed: string; stands?: string }>([
  { what: 'a card by Find', open: () => find('new npc'), typed: 'Tall Wight\nGuards the gate' },
  {
    what: 'an encounter by Find',
    open: () => find('new encounter'),
    typed: 'Toll\nA troll counts',
  },
  { what: 'a note by Find', open: () => find('new note'), typed: 'Prices\nRope costs more' },
  { what: 'a storyline by Find', open: () => find('new storyline'), typed: 'The Salt War' },
  {
    what: 'an encounter in the list',
    open: async () => {
      await page.keyboard.press('Escape');
      await button('Throw away').click();
      await button('Encounters').click();
      await button('+ New encounter').click();
    },
    typed: 'Second toll',
  },
  {
    what: 'the title of a prep sheet',
    open: async () => {
      await button('Prep').click();
      await page.getByRole('textbox', { name: 'Title', exact: true }).click();
    },
    typed: 'The Long Stair\nIt begins',
    stands: 'The tide is out two steps too far, and Dunstan Pell is on the stair. It begins',
  },
  { what: 'a thread, and the next', open: () => button('+ Thread').click(), typed: 'One\nTwo' },
  { what: 'somebody on the sheet', open: () => button('+ NPC').click(), typed: 'Mother Ash' },
  { what: 'a scene', open: () => button('+ Scene').click(), typed: 'The gate is shut' },
  {
    what: 'a scene that is a fight',
    open: () => button('Add an encounter').click(),
    typed: 'Gulls',
  },
  { what: 'a line of the world bible', open: () => button('+ Line').click(), typed: 'Bells' },
  {
    what: 'the title of a new sheet, not that of the one before',
    open: async () => {
      await button('Session Prep 13 ▾').click();
      await page.getByRole('menuitemcheckbox', { name: 'New Session Prep' }).click();
    },
    typed: 'The Ferry\nIt is late',
  },
  {
    what: 'in another text that one has gone to without a press, as F6 does',
    open: async () => {
      const text = page.getByLabel('What the players seem to want next');
      await text.fill('To sell');
      const letGo = await hold(page, 'prepItem:add');
      await button('+ Thread').click();
      await text.focus();
      setTimeout(letGo, 300); // the new thread comes while one types
    },
    typed: ' the bell, and soon',
    stands: 'To sell the bell, and soon',
  },
  {
    what: 'a card on the board',
    open: async () => {
      await button('Board').click();
      await choose('Card', 'NPC');
    },
    typed: 'Low Wight',
  },
  {
    what: 'a card on the board, however long the core takes',
    open: async () => {
      const letGo = await hold(page, 'entity:create');
      await choose('Card', 'NPC');
      await type('Slow ');
      await page.waitForTimeout(5500);
      setTimeout(letGo, 1000); // by then all is typed
    },
    typed: 'Wight',
    stands: 'Slow Wight',
  },
  { what: 'a note on the board', open: () => button('Note').click(), typed: 'Ask Mira' },
  {
    what: 'a field of one’s own',
    open: async () => {
      await find('dunstan pell');
      await button('Add a field').click();
    },
    typed: 'Debt',
  },
  {
    what: 'the first line of a session',
    open: async () => {
      await button('Live').click();
      await button(/^Start session/).click();
    },
    typed: 'They came early',
  },
  {
    what: 'a line, with how long it took',
    open: () => button('15 min').click(),
    typed: 'and sat down',
    stands: 'They came early and sat down',
  },
  {
    what: 'a line, come back by Find',
    open: async () => {
      await button('Prep').click();
      await find('live');
    },
    typed: 'to eat',
    stands: 'They came early and sat down to eat',
  },
  {
    what: 'a line, while Find is still looking',
    open: async () => {
      await button('Prep').click();
      const letGo = await hold(page, 'find:index');
      await find('live');
      setTimeout(letGo, 1000); // by then the words are typed
    },
    typed: 'at last',
    stands: 'They came early and sat down to eat at last',
  },
  {
    what: 'the end of the recap',
    open: () => find('end session'),
    typed: 'A good night',
    stands: '[^]*They came early and sat down to eat at last\nA good night',
  },
])('whoever types on at once writes $what', async ({ open, typed, stands }) => {
  await open();
  await type(typed);
  await expect.poll(focused).toMatch(new RegExp(`^${stands ?? typed.split('\n').at(-1)}$`));
  // Nothing of it is in what had the focus before.
  expect(await cardNames()).toEqual(expect.arrayContaining(names));
});

test('Ctrl+Enter also stores what was typed before its field was there', async () => {
  await button('Keep playing').click();
  await button('Board').click();
  const letGo = await hold(page, 'note:create');
  await button('Note').click();
  await type('Ask Wren');
  await page.keyboard.press('Control+Enter');
  await letGo();
  const lastStep = async () =>
    ((await ask(page, 'history:view')) as { log: { label: string }[] }).log[0]!.label;
  await expect.poll(lastStep).toBe('Edited a note');
});

async function crash(window: Page): Promise<void> {
  const crashed = window.waitForEvent('crash');
  const devTools = await window.context().newCDPSession(window);
  void devTools.send('Page.crash').catch(() => {}); // there is nobody left to answer
  await crashed;
  await window.close();
}

test('what was being typed in a window that crashed goes back to its field', async () => {
  const words = 'They want to sell the bell to the sea';
  const field = 'What the players seem to want next';
  const { lastNumber: number } = (await ask(page, 'prep:screen')) as PrepScreenView;
  const prep = async () => (await ask(page, 'prep:view', { number })) as PrepView;
  const { id } = await prep();
  const write = (wantNext: string) => ask(page, 'prep:update', { id, patch: { wantNext } });
  const stored = async () => (await prep()).wantNext;

  for (const isChangedSince of [false, true]) {
    await write('');
    const other = await corvane.open('screen/prep');
    await other.getByLabel(field).click();
    await other.keyboard.type(words);
    await keptInCase(corvane, words);
    await crash(other);
    if (isChangedSince) await write('To sleep');

    const next = await corvane.open('');
    const question = next.getByRole('dialog', { name: 'You were still typing' });
    await question.getByText(words).waitFor();
    // Esc decides nothing: it is offered again.
    await next.keyboard.press('Escape');
    await question.waitFor({ state: 'detached' });
    await next.reload();
    await question.getByRole('button', { name: 'Put it back' }).click();
    if (isChangedSince) {
      const both = next.getByRole('dialog', { name: 'It says something else by now' });
      await both.getByText('To sleep').waitFor();
      await both.getByRole('button', { name: 'Replace it' }).click();
    }
    await expect.poll(stored).toBe(words);
    expect(await next.getByLabel(field).inputValue()).toBe(words);
    await expect.poll(() => ask(page, 'typed:lost')).toEqual([]);
    await next.close();
  }
});

test('what was typed in a window that closed is stored, and not offered again', async () => {
  const words = 'They want to buy the bell back';
  const other = await corvane.open('screen/prep');
  await other.getByLabel('What the players seem to want next').fill(words);
  await keptInCase(corvane, words);
  await other.close({ runBeforeUnload: true });
  const { lastNumber: number } = (await ask(page, 'prep:screen')) as PrepScreenView;
  const stored = async () => ((await ask(page, 'prep:view', { number })) as PrepView).wantNext;
  await expect.poll(stored).toBe(words);
  expect(await ask(page, 'typed:lost')).toEqual([]);
});

test('what was being typed in a form can be copied after a crash, and is let go once it is stored', async () => {
  const words = 'The lamps on the quay are counted';
  for (const isStored of [true, false]) {
    const other = await corvane.open('screen/calendar');
    await other.getByRole('button', { name: '+ Add event' }).click();
    const form = other.getByRole('dialog', { name: 'Event' });
    await form.getByLabel('Title').fill('Lamps');
    await form.getByLabel('Notes', { exact: true }).fill(words);
    await keptInCase(corvane, words);
    if (isStored) {
      await other.keyboard.press('Control+Enter');
      await form.waitFor({ state: 'detached' });
      await keptInCase(corvane, '{}');
    }
    await crash(other);
  }
  const next = await corvane.open('');
  const question = next.getByRole('dialog', { name: 'You were still typing' });
  await question.getByText(words).waitFor();
  expect(await question.getByRole('button', { name: 'Put it back' }).count()).toBe(0);
  await question.getByRole('button', { name: 'Throw away' }).click();
  await expect.poll(() => ask(page, 'typed:lost')).toEqual([]);
});

test('whoever pastes more than a field can hold is told that the end is missing', async () => {
  const next = await corvane.open(''); // the other one still asks how the evening went
  await next.getByRole('button', { name: 'Live', exact: true }).click();
  const line = next.getByLabel('What just happened');
  const double = async (length: number) => {
    await line.fill('x'.repeat(length));
    for (const key of ['Control+a', 'Control+c', 'ArrowRight', 'Control+v']) await line.press(key);
  };
  const notice = next.getByRole('alert').filter({ hasText: 'Only 5,000 characters fit in here' });
  await double(2500);
  await expect.poll(() => line.inputValue()).toHaveLength(5000);
  expect(await notice.count()).toBe(0);
  await double(2501);
  await notice.waitFor();
  expect(await line.inputValue()).toHaveLength(5000);
  await line.fill('');
  await next.close();
});
