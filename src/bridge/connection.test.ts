import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Campaign } from '@main/campaign';
import { bridgeSocket } from '@main/shell/bridgeSocket';
import type { Core } from '@main/shell/core';
import { call } from '@main/shell/dispatcher';
import { type Page, Pages } from '@main/shell/pages';
import { keepIfEqual } from '@renderer/store/keepIfEqual';
import { openTestCampaign } from '@tests/campaign';
import { addCard, link } from '@tests/cards';
import { dice } from '@tests/dice';
import { expect, onTestFinished, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { Connection } from './connection';

/** In a browser a connection that fails only closes. */
class BrowserSocket extends WebSocket {
  constructor(address: URL) {
    super(address);
    this.on('error', () => {});
  }
}

const WINDOW_COUNT = 3;

/** The core's end with this campaign open, and as many windows as wanted. */
async function connect(campaign: Campaign) {
  const core = {
    campaign,
    send: () => {},
    spelling: { setCardWords: () => {} },
  } as unknown as Core;
  const pages = new Pages();
  const open: Page[] = [];
  pages.on('opened', (page) => open.push(page));
  const server = createServer();
  server.on(
    'upgrade',
    bridgeSocket(pages, (name, input, page) => call(core, name, input, page.id)),
  );
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const { port } = server.address() as AddressInfo;
  vi.stubGlobal('location', { href: `http://127.0.0.1:${port}/`, hash: '' });
  vi.stubGlobal('WebSocket', BrowserSocket);
  const loseConnections = () => {
    for (const page of open.splice(0)) page.socket.terminate();
  };
  onTestFinished(async () => {
    // The windows try to connect until they get this one, which never tells them that it is lost.
    const Dead = vi.fn(class {});
    vi.stubGlobal('WebSocket', Dead);
    server.close();
    loseConnections();
    // One of them may be connecting at this moment.
    pages.on('opened', ({ socket }) => socket.terminate());
    await vi.waitFor(() => expect(Dead).toHaveBeenCalledTimes(WINDOW_COUNT), 10_000);
  });
  return { pages, loseConnections };
}

test('a window that gets only changes holds what the core would send it whole', async () => {
  const campaign = openTestCampaign();
  const { loseConnections } = await connect(campaign);
  const below = dice(11);
  const pick = <Item>(items: readonly Item[]) => items[below(items.length)]!;
  const card = () => pick(campaign.viewCards(campaign.rows('entity')));
  const name = () => `${below(99)}`;
  for (let count = 0; count < 12; count++) addCard(campaign, { name: name() });

  const boardId = campaign.globalBoard().id;
  const views = {
    'board:view': { input: { boardId }, whole: () => campaign.boardView(boardId) },
    'links:view': { input: undefined, whole: () => campaign.wordLinks() },
    'timeline:view': { input: undefined, whole: () => campaign.timeline() },
    'history:view': { input: undefined, whole: () => campaign.history() },
  };
  const changes = [
    () => addCard(campaign, { name: name(), tags: ['new'] }),
    () => campaign.updateEntity(card().id, { name: name() }),
    () => campaign.updateEntity(card().id, { attributes: { rows: [below(3), { a: null }] } }),
    () => campaign.setEntityStatus(card().id, pick(['active', 'defunct', 'stashed'])),
    () => link(campaign, card(), addCard(campaign)),
    () => campaign.createStoryline(name()),
    () => campaign.log.undo(),
    () => campaign.log.redo(),
  ];
  const windows = Array.from({ length: WINDOW_COUNT }, () => ({
    core: new Connection(),
    shown: new Map(),
  }));

  for (let step = 0; step < 150; step++) {
    pick(changes)();
    if (step % 50 === 49) loseConnections();
    const { core, shown } = pick(windows);
    await Promise.all(
      Object.entries(views).map(async ([channel, { input, whole }]) => {
        let answer = await core.ask(channel, input);
        // Whatever was asked while the connection was lost fails; then it is there again.
        if (!answer.ok) answer = await core.ask(channel, input);
        if (!answer.ok) throw new Error(answer.error);
        expect(JSON.stringify(answer.value)).toBe(JSON.stringify(whole()));
        // What a window shows shares its parts with what it showed before.
        shown.set(channel, keepIfEqual(shown.get(channel), answer.value));
      }),
    );
  }
});

test('a window hears what it was told while its page was still being read', async () => {
  const { pages } = await connect(openTestCampaign());
  const opened = vi.fn();
  pages.on('opened', opened);
  const windows = Array.from({ length: WINDOW_COUNT }, () => new Connection());
  await vi.waitFor(() => expect(opened).toHaveBeenCalledTimes(WINDOW_COUNT));
  pages.send('open-sheet', 'mira', { except: '' });
  // What was asked after it is answered after it.
  await Promise.all(windows.map((core) => core.ask('links:view', undefined)));

  const heard = vi.fn();
  for (const core of windows) core.on('open-sheet', heard);
  await Promise.resolve();
  expect(heard.mock.calls).toEqual([['mira'], ['mira'], ['mira']]);
});
