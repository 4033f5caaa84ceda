import { EventEmitter } from 'node:events';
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
