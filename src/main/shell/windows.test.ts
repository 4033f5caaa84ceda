import { EventEmitter } from 'node:events';
import { stat } from 'node:fs/promises';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, test } from 'vitest';
import type { WebSocket } from 'ws';
import { Page, Pages } from './pages';
import type { ProfileStore } from './profile';
import type { Shell } from './shell';
import { Windows } from './windows';

test.each(['before', 'after'])(
  'what a window sends at last is done, its page closed %s the end begins',
  async (when) => {
    const pages = new Pages();
    const socket = new EventEmitter() as WebSocket;
    const page = new Page('1', '', socket);
    pages.add(page);
    // The window itself is gone already, and another one fails to open.
    const shell = {
      routes: () => ['screen/board'],
      close: () => Promise.reject(new Error('The window did not open')),
    } as unknown as Shell;
    const windows = new Windows(pages, shell, {} as ProfileStore);
    const done: string[] = [];
    const speakAndLeave = () => {
      void page.run(wait(20).then(() => done.push('stored')));
      socket.emit('close');
    };

    if (when === 'before') speakAndLeave();
    const closed = windows.closeAll().then(() => done.push('closed'));
    await wait(5);
    if (when === 'after') speakAndLeave();
    await closed;
    expect(done).toEqual(['stored', 'closed']);
  },
);

test('what a page sends at last is about its own window, and heard also by a core that is busy', async () => {
  const pages = new Pages();
  const socket = new EventEmitter() as WebSocket;
  const page = new Page('1', 'screen/timeline', socket);
  pages.add(page);
  const heard: string[] = [];
  socket.emit('close');
  setImmediate(() => {
    void stat('.').then(() => heard.push(pages.routeOf('1')));
    for (const since = Date.now(); Date.now() < since + 400; );
  });
  await page.gone;
  expect(heard).toEqual(['screen/timeline']);
});
