import { openKitPage } from '@tests/kitPage';
import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';

let page: Page;
beforeAll(async () => {
  page = await openKitPage(['Buttons']);
});

const row = (name: string, buttons: string) => `<li id="${name}">${name} ${buttons}</li>`;
const REMOVE = '<button class="icon-btn">×</button>';
const EDIT = '<button class="icon-btn">✎</button>';

test.each([
  {
    what: 'a form that came instead',
    html: '<p>Acts <button id="gone">+ Act</button></p><button>Next</button>',
    change: (gone: HTMLElement) => {
      gone.outerHTML = '<form><input id="title"><button>Add</button></form>';
    },
    heir: 'title',
  },
  {
    what: 'the same button of the next row',
    html: `<ul>${row('one', EDIT + REMOVE)}${row('gone', EDIT + REMOVE)}${row('two', EDIT + REMOVE)}</ul>`,
    change: (gone: HTMLElement) => gone.remove(),
    heir: 'two ×',
  },
  {
    what: 'that of the row before, from the last one',
    html: `<ul>${row('one', EDIT + REMOVE)}${row('gone', REMOVE)}</ul><button>Add</button>`,
    change: (gone: HTMLElement) => gone.remove(),
    heir: 'one ×',
  },
  {
    what: 'that of the next row, where only the button went',
    html: `<ul>${row('one', '<button id="gone">Undo</button>')}${row('two', '<button>Undo</button>')}</ul>`,
    change: (gone: HTMLElement) => gone.remove(),
    heir: 'two Undo',
  },
  {
    what: 'the nearest button that neither takes away nor holds a text',
    html: `<button>Far</button><p><button id="gone">Use it</button></p>
      <button class="danger">Delete</button><input value="A text"><button>Near</button>`,
    change: (gone: HTMLElement) => gone.parentElement!.remove(),
    heir: 'Near',
  },
  {
    what: 'what is around, where only texts are left',
    html: '<div id="around"><span id="gone" tabindex="0">Tag</span><input></div><button>Far</button>',
    change: (gone: HTMLElement) => gone.remove(),
    heir: 'around',
  },
  {
    what: 'itself, turned off only while its work was done',
    html: '<button id="gone">Save</button><button>Other</button>',
    change: async (gone: HTMLElement) => {
      (gone as HTMLButtonElement).disabled = true;
      await new Promise((done) => setTimeout(done, 100));
      (gone as HTMLButtonElement).disabled = false;
    },
    heir: 'gone',
  },
])('what went hands the focus to $what', async ({ html, change, heir }) => {
  await page.evaluate((html) => {
    document.querySelector('#trial')?.remove();
    document.body.insertAdjacentHTML('beforeend', `<section id="trial">${html}</section>`);
  }, html);
  const gone = page.locator('#gone');
  await gone.evaluate((gone: HTMLElement) =>
    (gone.matches('li') ? (gone.lastElementChild as HTMLElement) : gone).focus(),
  );
  await gone.evaluate(change);
  const focused = () =>
    page.evaluate(() => {
      const { id, textContent, parentElement } = document.activeElement!;
      const row = parentElement!.matches('li') ? `${parentElement!.id} ` : '';
      return id || row + textContent;
    });
  await expect.poll(focused).toBe(heir);
});

test('what was left on purpose neither comes back nor hands anything on', async () => {
  const isFree = await page.evaluate(async () => {
    const button = document.querySelector('button')!;
    const changes = [() => document.body.append('text'), () => button.remove()];
    const states = [];
    button.focus();
    button.blur();
    for (const change of changes) {
      change();
      await new Promise((done) => setTimeout(done, 50));
      states.push(document.activeElement === document.body);
    }
    return states;
  });
  expect(isFree).toEqual([true, true]);
});

test('a held Enter presses its button once', async () => {
  await page.evaluate(() => {
    document.querySelector('#trial')?.remove();
    const button = document.createElement('button');
    button.id = 'trial';
    button.onclick = () => button.append('x');
    document.body.append(button);
    button.focus();
  });
  for (let at = 0; at < 4; at++) await page.keyboard.down('Enter'); // as a held key repeats
  await page.keyboard.up('Enter');
  await page.keyboard.press('Enter');
  expect(await page.locator('#trial').textContent()).toBe('xx');
});
