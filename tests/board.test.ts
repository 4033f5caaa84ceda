import { isDeepStrictEqual } from 'node:util';
import { findById } from '@shared/basics/findById';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { addCard, itemOf, link } from './cards';
import { startCampaign } from './example/startExample';
import { ask, type Program } from './program';
import { openPanel, sidePanel } from './sidePanel';

/** Where the cards lie on the board. At full size one unit is a pixel. */
const PLACES = {
  Mira: { x: 40, y: 60 },
  Brannoch: { x: 420, y: 60 },
  Oriel: { x: 420, y: 400 },
  'The Crooked Oar': { x: 40, y: 300 },
  Odo: { x: 60, y: 420 },
};
type Name = keyof typeof PLACES;

let corvane: Program;
let page: Page;
let boardId: string;
let folder: string;

beforeAll(async () => {
  corvane = await startCampaign((campaign) => {
    boardId = campaign.globalBoard().id;
    folder = campaign.folder;
    const cards = Object.entries(PLACES).map(([name, position]) =>
      addCard(campaign, { name, position, type: name === 'The Crooked Oar' ? 'BUILDING' : 'NPC' }),
    );
    const [mira, brannoch, , inn, odo] = cards;
    link(campaign, mira!, brannoch!);
    const inside = itemOf(campaign, inn!).id;
    campaign.moveItems([{ itemId: itemOf(campaign, odo!).id, ...PLACES.Odo, inside }]);
  });
  page = corvane.page;
  // A page stores its view a moment late, so the next one begins with its own.
  await page.addInitScript(
    ([key, view]) => {
      if (!sessionStorage.getItem('begun')) localStorage.setItem(key!, view!);
      sessionStorage.setItem('begun', 'yes');
    },
    [`cv.boardView.${boardId}`, AT_FULL_SIZE],
  );
});
afterAll(() => corvane?.stop());

const AT_FULL_SIZE = JSON.stringify({ x: 0, y: 0, zoom: 1 });
const savedView = () =>
  page.evaluate((key) => localStorage.getItem(key), `cv.boardView.${boardId}`);

const shownView = () =>
  page.locator('.react-flow__viewport').evaluate((layer) => {
    const { e: x, f: y, a: zoom } = new DOMMatrix(getComputedStyle(layer).transform);
    return JSON.stringify({ x, y, zoom });
  });

beforeEach(async () => {
  await page.evaluate(() => sessionStorage.removeItem('begun'));
  await page.reload();
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  await card('Mira').waitFor();
});

const card = (name: Name, window = page) =>
  window.locator('.react-flow__node-card').filter({ hasText: name });

/** Where the cards lie by now, as the core knows it. */
async function places(): Promise<Record<Name, { x: number; y: number; inside?: string }>> {
  const view = (await ask(page, 'board:view', { boardId })) as {
    items: { entityId: string; x: number; y: number; content: { inside?: string } | null }[];
    entities: { id: string; name: Name }[];
  };
  return Object.fromEntries(
    view.items.map(({ entityId, x, y, content }) => [
      findById(view.entities, entityId)!.name,
      { x, y, inside: content?.inside },
    ]),
  ) as Record<Name, { x: number; y: number; inside?: string }>;
}

async function drag(from: { x: number; y: number }, by: { x: number; y: number }, window = page) {
  await window.mouse.move(from.x, from.y);
  await window.mouse.down();
  // The hand starts slowly: a press becomes a drag with the second pixel.
  await window.mouse.move(from.x + 1, from.y);
  await window.mouse.move(from.x + 2, from.y);
  await window.mouse.move(from.x + 2 + by.x, from.y + by.y, { steps: 5 });
  await window.mouse.up();
}

async function topLeft(name: Name, window = page) {
  const { x, y } = (await card(name, window).boundingBox())!;
  return { x: x + 20, y: y + 12 };
}

const CARD_W = 220;

test('a card dropped 7 px off the edge of a neighbour lines up with it', async () => {
  const beside = { x: PLACES.Mira.x + CARD_W, y: PLACES.Mira.y };
  const by = { x: beside.x + 7 - PLACES.Oriel.x, y: beside.y - 7 - PLACES.Oriel.y };
  await drag(await topLeft('Oriel'), by);
  await expect.poll(async () => (await places()).Oriel).toMatchObject(beside);
  await page.keyboard.press('Control+z');
  await expect.poll(async () => (await places()).Oriel).toMatchObject(PLACES.Oriel);
});

test('a frame takes along what is folded inside, as one step', async () => {
  const inn = card('The Crooked Oar');
  await inn.getByRole('button', { name: '1' }).click();
  await expect.poll(() => card('Odo').count()).toBe(0);
  await drag(await topLeft('The Crooked Oar'), { x: 0, y: 150 });
  // Selected by the drag, the card lies above others, but not above its own button.
  const isOnTop = (button: Element) => {
    const { x, y, width, height } = button.getBoundingClientRect();
    return document.elementFromPoint(x + width / 2, y + height - 2) === button;
  };
  expect(await inn.getByRole('button', { name: '1' }).evaluate(isOnTop)).toBe(true);
  const moved = (name: 'The Crooked Oar' | 'Odo') => ({
    x: PLACES[name].x,
    y: PLACES[name].y + 150,
  });
  await expect.poll(async () => (await places()).Odo).toMatchObject(moved('Odo'));
  await inn.getByRole('button', { name: '1' }).click();
  await card('Odo').waitFor();

  // Open again, the whole frame is the grip.
  const frame = page.getByTitle('The Crooked Oar: drag the frame to move everything in it');
  const { x, y } = (await frame.boundingBox())!;
  await drag({ x: x + 6, y: y + 40 }, { x: 0, y: -150 });
  await expect
    .poll(places)
    .toMatchObject({ Odo: PLACES.Odo, 'The Crooked Oar': PLACES['The Crooked Oar'] });
  await page.keyboard.press('Control+z');
  await expect
    .poll(places)
    .toMatchObject({ Odo: moved('Odo'), 'The Crooked Oar': moved('The Crooked Oar') });
  await page.keyboard.press('Control+y');
});

test('a card is dropped into a building, also in a window of its own', async () => {
  const window = await corvane.open('screen/board');
  await card('Oriel', window).waitFor();
  const to = await topLeft('The Crooked Oar', window);
  const from = await topLeft('Oriel', window);
  await drag(from, { x: to.x - from.x, y: to.y - from.y }, window);
  await window
    .getByRole('dialog', { name: 'Update location?' })
    .getByText('Move this NPC to The Crooked Oar?')
    .waitFor();
  await window.getByRole('button', { name: 'Update location' }).click();
  const inside = (await places()).Odo.inside;
  await expect.poll(async () => (await places()).Oriel.inside).toBe(inside);
  // Below the building's own card, not on it.
  await expect.poll(async () => (await topLeft('Oriel', window)).y).toBeGreaterThan(to.y + 40);
  await window.keyboard.press('Control+z');
  await expect
    .poll(async () => (await places()).Oriel)
    .toEqual({ ...PLACES.Oriel, inside: undefined });
  await window.close();
});

test('after a refused move a card goes back to where it was', async () => {
  const before = await topLeft('Brannoch');
  await ask(page, 'campaign:close');
  await drag(before, { x: 90, y: 80 });
  await page.getByRole('alert').waitFor();
  await expect.poll(() => topLeft('Brannoch')).toEqual(before);
  await ask(page, 'campaign:openRecent', { folder });
});

/** Where a card stands once the view has glided away from there, and has stopped. */
async function glidedFrom(before: { x: number; y: number }, name: Name) {
  let last = before;
  const stands = async () => {
    const known = last;
    last = await topLeft(name);
    return isDeepStrictEqual(last, known) && !isDeepStrictEqual(last, before);
  };
  await expect.poll(stands, { interval: 100 }).toBe(true);
  return last;
}

test('every board opens where it was left', async () => {
  const before = await topLeft('Brannoch');
  await page.keyboard.down('Control');
  await drag({ x: 900, y: 600 }, { x: -100, y: -50 });
  await page.keyboard.up('Control');
  const there = await glidedFrom(before, 'Brannoch');
  await expect.poll(savedView).toBe(await shownView());
  await page.reload();
  await expect.poll(() => topLeft('Brannoch')).toEqual(there);
  await page.getByRole('button', { name: 'Desk', exact: true }).click();
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  await expect.poll(() => topLeft('Brannoch')).toEqual(there);
});

test('who looks away from a card that was found on a fitted board comes back to it', async () => {
  await openPanel(page, 'Inspector');
  const before = await topLeft('Odo');
  await page.getByRole('button', { name: 'Fit' }).click();
  const fitted = await glidedFrom(before, 'Odo');
  await page.getByLabel('Find on this board').fill('Odo');
  await page.keyboard.press('Enter');
  const there = await glidedFrom(fitted, 'Odo');
  await page.getByRole('button', { name: 'Desk', exact: true }).click();
  await page.getByRole('button', { name: 'Board', exact: true }).click();
  await page.waitForTimeout(200); // a board that is fitted is so after a moment
  await expect.poll(() => topLeft('Odo')).toEqual(there);
});

test('who asks for a card that can’t be seen is led to it: to its folded building, past Display, or by a notice', async () => {
  const find = async () => {
    await openPanel(page, 'Inspector');
    await page.getByLabel('Find on this board').fill('Odo');
    await page.keyboard.press('Enter');
    await expect.poll(() => sidePanel(page).getByLabel('Name').inputValue()).toBe('Odo');
  };
  const fold = card('The Crooked Oar').getByRole('button', { name: '1' });
  await fold.click();
  await expect.poll(() => card('Odo').count()).toBe(0);
  await fold.dispatchEvent('dblclick'); // the card's sheet stays closed
  await find();
  await card('The Crooked Oar').locator('.is-found').waitFor();
  await fold.click();
  await card('Odo').waitFor();

  await page.getByRole('button', { name: 'Display ▾' }).click();
  await page.getByRole('menuitem', { name: 'Card types' }).click();
  await page.getByRole('menuitemcheckbox', { name: 'NPC' }).click();
  await expect.poll(() => card('Odo').count()).toBe(0);
  await find();
  await card('Odo').locator('.is-found').waitFor();

  const choose = async (entry: string) => {
    await card('Odo').click({ button: 'right' });
    await page.getByRole('menuitem', { name: entry }).click();
  };
  await choose('Hide (on every board)');
  await expect.poll(() => card('Odo').count()).toBe(0);
  await find();
  await page.getByRole('button', { name: 'Show hidden cards' }).click();
  await card('Odo').locator('.is-found').waitFor();
  await choose('Unhide');
});

test('cards and maps are drawn anew, and sharp, when the view came to rest between two pixels', async () => {
  await page.setViewportSize({ width: 1439, height: 900 }); // its middle lies between two pixels
  const areDrawnAnew = page.locator('.react-flow__viewport, .underlay').evaluateAll((layers) => {
    const drawn = (layers as HTMLElement[]).map(
      (layer) =>
        new Promise((resolve) => {
          const changes = new MutationObserver(
            () => layer.style.willChange === 'auto' && resolve(layer.className),
          );
          changes.observe(layer, { attributeFilter: ['style'] });
        }),
    );
    return Promise.all(drawn);
  });
  await openPanel(page, 'Inspector');
  await page.getByLabel('Find on this board').fill('Odo');
  await page.keyboard.press('Enter');
  expect(await areDrawnAnew).toHaveLength(2);
  await page.getByLabel('Find on this board').fill('');
  await page.setViewportSize({ width: 1440, height: 900 });
});

test('a card is painted from afar, and no longer once it is on the page', async () => {
  /** How opaque the painter's picture is under the middle of Oriel's card. */
  const painted = async () => {
    const { x, y, width, height } = (await page.getByLabel('NPC: Oriel').boundingBox())!;
    return page.locator('canvas.board-paint').evaluate(
      async (canvas: HTMLCanvasElement, { x, y }) => {
        const bitmap = await createImageBitmap(canvas);
        const pen = new OffscreenCanvas(bitmap.width, bitmap.height).getContext('2d')!;
        pen.drawImage(bitmap, 0, 0);
        const { left, top, width } = canvas.getBoundingClientRect();
        const pixels = bitmap.width / width;
        const { data } = pen.getImageData((x - left) * pixels, (y - top) * pixels, 1, 1);
        return data[3]!;
      },
      { x: x + width / 2, y: y + height / 2 },
    );
  };
  for (let step = 0; step < 3; step++) await page.getByRole('button', { name: 'Zoom out' }).click();
  // A card that stands back would show what is painted below it, and one that is dragged leaves it behind.
  await openPanel(page, 'Inspector');
  for (const search of ['Mira', '']) {
    await page.getByLabel('Find on this board').fill(search);
    await page.getByRole('button', { name: 'Zoom out' }).click();
    await expect.poll(painted).toBeGreaterThan(0);
    // One step nearer the cards can be read, and come to the page.
    await page.getByRole('button', { name: 'Zoom in' }).click();
    await card('Oriel').waitFor();
    await expect.poll(painted).toBe(0);
  }
});

describe('a string', () => {
  /** Strings are painted, so they are found by where they are: in the middle between two cards. */
  const between = async () => {
    const [left, right] = [
      (await card('Mira').boundingBox())!,
      (await card('Brannoch').boundingBox())!,
    ];
    return { x: (left.x + left.width + right.x) / 2, y: left.y + 20 };
  };
  const links = async () => {
    const view = (await ask(page, 'board:view', { boardId })) as {
      relationships: { sourceId: string; targetId: string }[];
      entities: { id: string; name: string }[];
    };
    return view.relationships.map(({ sourceId, targetId }) =>
      [sourceId, targetId].map((id) => findById(view.entities, id)!.name).join(' – '),
    );
  };

  // They hang as soon as their cards have been measured, which is after these are seen.
  beforeEach(async () => {
    await expect
      .poll(async () => {
        const { x, y } = await between();
        await page.mouse.move(x, y - 1);
        await page.mouse.move(x, y);
        return page.locator('[data-on-string]').count();
      })
      .toBe(1);
  });

  test('opens the Link window when it is clicked, and its menu by the right button', async () => {
    const { x, y } = await between();
    await page.mouse.click(x, y, { button: 'right' });
    await page.getByRole('menuitem', { name: 'Make secret (dashed)' }).waitFor();
    await page.keyboard.press('Escape');
    await page.mouse.click(x, y);
    await page.getByRole('dialog', { name: 'Link' }).waitFor();
    await page.keyboard.press('Escape');
  });

  test('is tied to another card by its knot', async () => {
    const knot = (await card('Brannoch').boundingBox())!;
    const to = await topLeft('Oriel');
    await drag({ x: knot.x - 3, y: knot.y + 1 }, { x: to.x - knot.x, y: to.y - knot.y });
    await expect.poll(links).toEqual(['Mira – Oriel']);
    await page.keyboard.press('Control+z');
    await expect.poll(links).toEqual(['Mira – Brannoch']);
  });

  test('is pulled from the pin of a card while the Links panel is open', async () => {
    await openPanel(page, 'Links');
    const pin = (await card('Oriel')
      .getByTitle('Drag to another card to link them')
      .boundingBox())!;
    const to = await topLeft('Mira');
    await drag({ x: pin.x + 7, y: pin.y + 7 }, { x: to.x - pin.x, y: to.y - pin.y });
    await page.getByRole('dialog', { name: 'Link' }).getByRole('button', { name: 'Save' }).click();
    await expect.poll(links).toEqual(['Mira – Brannoch', 'Oriel – Mira']);
    await page.keyboard.press('Control+z');
  });
});

test('the arrow keys lead from card to card, and the panel follows', async () => {
  await openPanel(page, 'Inspector');
  await card('Mira').click({ position: { x: 100, y: 30 } });
  const name = sidePanel(page).getByLabel('Name');
  await expect.poll(() => name.inputValue()).toBe('Mira');
  await page.keyboard.press('ArrowRight');
  await expect.poll(() => name.inputValue()).toBe('Brannoch');
  await page.keyboard.press('ArrowDown');
  await expect.poll(() => name.inputValue()).toBe('Oriel');
  await page.keyboard.press('Delete');
  await expect.poll(() => card('Oriel').count()).toBe(0);
  const isInHand = (name: Name) => card(name).evaluate((at) => at === document.activeElement);
  await expect.poll(() => isInHand('Brannoch')).toBe(true); // the nearest
  await page.keyboard.press('ArrowLeft');
  await expect.poll(() => name.inputValue()).toBe('Mira');
  await page.keyboard.press('Control+z');
  await card('Oriel').waitFor();
});

test('who types on after the name of a new card loses no letter and no card', async () => {
  await page.getByRole('button', { name: 'Card', exact: true }).click();
  await page.getByRole('menuitem', { name: 'NPC' }).first().click();
  const name = sidePanel(page).getByLabel('Name');
  await expect.poll(() => name.inputValue()).toBe('New NPC');
  await page.keyboard.type('Fenn');
  await page.keyboard.press('Enter');
  await page.keyboard.type('Sells eelss');
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Enter'); // now nothing has the focus
  await page.keyboard.press('Backspace');
  expect(await sidePanel(page).getByLabel('One-line summary').inputValue()).toBe('Sells eels');
  const fenn = page.locator('.react-flow__node-card', { hasText: 'Fenn' });
  await fenn.click();
  await page.keyboard.press('Backspace');
  await fenn.waitFor({ state: 'detached' });
});

test('by keys several cards are selected and moved as one step, and a link is tied', async () => {
  await card('Mira').click({ position: { x: 100, y: 30 } });
  await page.keyboard.press('Control+ArrowRight');
  await page.keyboard.press(' ');
  await expect.poll(() => page.locator('.react-flow__node.selected').count()).toBe(2);
  await page.keyboard.press('Shift+ArrowDown');
  await page.keyboard.press('Shift+ArrowDown');
  const lower = (name: 'Mira' | 'Brannoch') => ({ x: PLACES[name].x, y: PLACES[name].y + 40 });
  await expect
    .poll(places)
    .toMatchObject({ Mira: lower('Mira'), Brannoch: lower('Brannoch'), Oriel: PLACES.Oriel });
  await page.keyboard.press('Control+z');
  await expect.poll(places).toMatchObject({ Mira: PLACES.Mira, Brannoch: PLACES.Brannoch });

  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('ContextMenu');
  await page.getByRole('menuitem', { name: 'New link…' }).press('Enter');
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Enter');
  const link = page.getByRole('dialog', { name: 'Link' });
  await link.getByRole('button', { name: 'Oriel' }).waitFor();
  await link.getByRole('button', { name: 'Brannoch' }).waitFor();
  await page.keyboard.press('Escape');

  await card('Mira').click({ button: 'right' });
  await page.getByRole('menuitem', { name: 'New link…' }).click();
  await card('Oriel').dblclick(); // opens no sheet below the dialog
  await link.getByRole('button', { name: 'Oriel' }).waitFor();
  await page.keyboard.press('Escape');
  await card('Mira').waitFor();
});
