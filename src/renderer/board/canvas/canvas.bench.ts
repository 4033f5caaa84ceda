import type { BoardView } from '@shared/board/boards';
import { middleOf } from '@tests/example/largeCampaign';
import { drawnMs, onLargePage, printFrames } from '@tests/largePage';
import { benchSize, printCount, spanMs } from '@tests/measure';
import { ask } from '@tests/program';
import type { Page } from 'playwright-core';
import { test } from 'vitest';
import { READABLE_ZOOM } from './paint/nearCards';

const FRAME_MS = 1000 / 60;
const LASTS_MS = spanMs(3000);
/** A point of the window in the middle of the canvas. */
const MIDDLE = { x: 740, y: 490 };
/** Where a card in the middle of the board lies. */
const CARD = middleOf(benchSize('large'));

test('frames on a board of 3,000 cards and 4,500 links', () =>
  onLargePage(async (page) => {
    await measureMoves(page, 'board');
    await measureEdits(page, 'board');
  }));

// Only what is near the view is on the page. A trial has few cards either way.
test.runIf(benchSize('huge') === 'huge')('the same with 20,000 cards and 30,000 links', () =>
  onLargePage((page) => measureMoves(page, 'board of 20,000'), undefined, 'huge'),
);

async function measureMoves(page: Page, board: string): Promise<void> {
  const during = (what: string, act: () => Promise<unknown>) =>
    printFrames(`${board}, ${what}`, page, act);

  printCount(`${board}, first draw`, Math.round(await openAt(page, 1)), 'ms', 400);
  await during('pan', () => pan(page, 60));
  await openAt(page, 0.6);
  await during('pan at 60 %', () => pan(page, 60));
  await openAt(page, 0.1);
  await during('pan from afar', () => pan(page, 16));
  await during('zoom in', () => zoom(page, -1));
  await during('zoom out', () => zoom(page, 1));
}

async function measureEdits(page: Page, board: string): Promise<void> {
  const during = (what: string, act: () => Promise<unknown>) =>
    printFrames(`${board}, ${what}`, page, act);
  await openAt(page, 1);
  await during('drag 1 card', () => drag(page));
  await during('open 10 menus', () => openMenus(page));
  await openAt(page, 0.25);
  await selectBlock(page);
  await during('drag 200 cards', () => drag(page));

  await openAt(page, 1);
  const { entities } = (await ask(page, 'board:view', {
    boardId: await boardId(page),
  })) as BoardView;
  const { id } = entities[entities.length >> 1]!;
  let names = 0;
  const other = await page.context().newPage();
  await other.goto(page.url());
  await page.bringToFront(); // behind another window a page is drawn now and then, with all that came meanwhile
  const rename = () => ask(other, 'entity:update', { id, patch: { name: `Name ${++names}` } });
  await during('20 renames elsewhere', async () => {
    for (let time = 0; time < 20; time++) {
      await rename();
      await page.waitForTimeout(100);
    }
  });
}

const boardId = async (page: Page) =>
  ((await ask(page, 'campaign:info')) as { globalBoardId: string }).globalBoardId;

/**
 * Opens the board where it was left: with that card in the middle. Answers how long it took until the
 * cards in view were drawn.
 */
async function openAt(page: Page, zoom: number): Promise<number> {
  const view = { x: MIDDLE.x - 128 - (CARD.x + 60) * zoom, y: 400 - (CARD.y + 30) * zoom, zoom };
  const rail = page.getByRole('navigation', { name: 'Screens' });
  // Cards that were dropped on a place may be asking whether they are there now, in front of it.
  await rail.getByRole('button', { name: 'Desk', exact: true }).dispatchEvent('click');
  await page.locator('.dw-win').first().waitFor();
  const key = `cv.boardView.${await boardId(page)}`;
  await page.evaluate(
    ([key, view]) => localStorage.setItem(key!, view!),
    [key, JSON.stringify(view)],
  );
  await page.reload();
  await rail.waitFor();
  // A hand is on its way to the button: then the desk begins to fetch what comes next.
  await rail.hover();
  await page.waitForTimeout(500);
  const drawn = zoom < READABLE_ZOOM ? '' : ' .card';
  // The picture with the strings and the far-away cards comes from the painter.
  const ms = await drawnMs(
    rail.getByRole('button', { name: 'Board', exact: true }),
    `.board-paint[style] ~ .react-flow${drawn}`,
  );
  // The cards out of view come to the page after those in view, and seen from afar for a hand.
  await page.mouse.move(MIDDLE.x, MIDDLE.y);
  for (let [before, cards] = [-1, 0]; cards > before; ) {
    before = cards;
    await page.waitForTimeout(spanMs(1500));
    cards = await page.locator('.react-flow__node').count();
  }
  return ms;
}

/** Sends input at the pace of the frames, without waiting for the page. */
async function everyFrame(lastsMs: number, send: (turn: number) => void): Promise<void> {
  const start = performance.now();
  for (let turn = 0; turn * FRAME_MS < lastsMs; turn++) {
    send(turn);
    const wait = start + (turn + 1) * FRAME_MS - performance.now();
    await new Promise((done) => setTimeout(done, Math.max(0, wait)));
  }
}

/** With the middle button, which moves the view wherever it is pressed. */
async function pan(page: Page, step: number): Promise<void> {
  const mouse = await mouseOf(page, 'middle');
  await mouse.press(MIDDLE.x + 200, MIDDLE.y + 60);
  await everyFrame(LASTS_MS, (turn) => {
    const way = turn % 12 < 6 ? (turn % 12) * step : (12 - (turn % 12)) * step;
    mouse.move(MIDDLE.x + 200 - way, MIDDLE.y + 60 - way / 3);
  });
  await mouse.release();
}

async function zoom(page: Page, way: number): Promise<void> {
  const mouse = await mouseOf(page);
  await everyFrame(LASTS_MS / 2, () => mouse.wheel(way * 18));
  await page.waitForTimeout(300);
}

async function drag(page: Page): Promise<void> {
  const { x, y } = await middleCard(page);
  const mouse = await mouseOf(page);
  await mouse.press(x, y);
  await everyFrame(LASTS_MS, (turn) => {
    const angle = turn / 12;
    mouse.move(x + 60 * Math.sin(angle) + 5, y + 60 * (1 - Math.cos(angle)) + 5);
  });
  await page.locator('.react-flow__node.dragging').waitFor();
  await mouse.release();
}

/** The middle of the card that lies nearest to the middle of the canvas. */
const middleCard = (page: Page): Promise<typeof MIDDLE> =>
  page.evaluate((middle) => {
    const away = ({ x, y }: typeof middle) => Math.hypot(x - middle.x, y - middle.y);
    return [...document.querySelectorAll('.react-flow__node-card')]
      .map((card) => card.getBoundingClientRect())
      .map(({ x, y, width, height }) => ({ x: x + width / 2, y: y + height / 2 }))
      .reduce((nearest, card) => (away(card) < away(nearest) ? card : nearest));
  }, MIDDLE);

async function openMenus(page: Page): Promise<void> {
  for (let time = 0; time < 10; time++) {
    await page.mouse.click(MIDDLE.x, MIDDLE.y, { button: 'right' });
    await page.getByRole('menu').waitFor();
    await page.keyboard.press('Escape');
    await page.waitForTimeout(100);
  }
}

/** Selects the twenty by ten cards around the middle. */
async function selectBlock(page: Page): Promise<void> {
  await page.keyboard.down('Shift');
  await page.mouse.move(MIDDLE.x - 505, MIDDLE.y - 205);
  await page.mouse.down();
  await page.mouse.move(MIDDLE.x + 500, MIDDLE.y + 205, { steps: 4 });
  await page.mouse.up();
  await page.keyboard.up('Shift');
}

async function mouseOf(page: Page, button: 'left' | 'middle' = 'left') {
  const buttons = button === 'left' ? 1 : 4;
  const browser = await page.context().newCDPSession(page);
  const send = (
    type: 'mouseMoved' | 'mousePressed' | 'mouseReleased' | 'mouseWheel',
    more: object,
  ) => browser.send('Input.dispatchMouseEvent', { type, ...at, ...more }).catch(() => {});
  let at = { x: MIDDLE.x, y: MIDDLE.y };
  return {
    press: async (x: number, y: number) => {
      at = { x, y };
      await send('mouseMoved', {});
      await send('mousePressed', { button, buttons, clickCount: 1 });
    },
    move: (x: number, y: number) => {
      at = { x, y };
      void send('mouseMoved', { buttons });
    },
    wheel: (deltaY: number) => void send('mouseWheel', { deltaX: 0, deltaY }),
    release: () => send('mouseReleased', { button, buttons: 0, clickCount: 1 }),
  };
}
