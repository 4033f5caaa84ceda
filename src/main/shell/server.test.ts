import { mkdirSync, writeFileSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import net from 'node:net';
import { join } from 'node:path';
import type { Duplex } from 'node:stream';
import { text } from 'node:stream/consumers';
import { testFolder } from '@tests/campaign';
import { expect, onTestFinished, test } from 'vitest';
import { newAppHost } from './access';
import type { Preferences } from './preferences';
import { builtFiles, firstPage } from './screens';
import { LocalServer } from './server';

/** The files that anybody of this user may have. */
const OPEN = ['/', '/assets/main.js'];
const SOCKET = ['Connection: Upgrade', 'Upgrade: websocket', 'Sec-WebSocket-Version: 13'];

async function startServer() {
  const screens = testFolder();
  mkdirSync(join(screens, 'assets'));
  for (const file of ['index.html', 'assets/main.js', 'bridge.js', 'secret.txt']) {
    writeFileSync(join(screens, file), `This is ${file}`);
  }
  const host = newAppHost();
  const server = await LocalServer.listen(0, host);
  onTestFinished(() => server.close());
  const preferences = Promise.resolve({ value: { 'cv.skin': 'desk' } } as unknown as Preferences);
  const options = { screens, bridge: join(screens, 'bridge.js') };
  server.serveFirst(firstPage(options, preferences, server.access));
  server.access.openFiles = builtFiles(screens);
  /** What reached the rest of the program. */
  const reached: string[] = [];
  const rest = (request: IncomingMessage, answer: ServerResponse | Duplex) => {
    reached.push(`${request.method} ${request.url}`);
    answer.end('HTTP/1.1 101 Switching Protocols\r\n\r\n');
  };
  server.serve({ '': rest }, rest);

  /** Sends a request as it stands here: any client would tidy it. Answers the first line of what comes. */
  const ask = async (request: string, ...headers: string[]): Promise<string> => {
    const { port, appOrigin } = server.access;
    const socket = net.connect(port, '127.0.0.1');
    const ends = headers.includes(SOCKET[0]!) ? [] : ['Connection: close'];
    const from = [`Host: ${host}:${port}`, `Origin: ${appOrigin}`];
    socket.write([`${request} HTTP/1.1`, ...from, ...headers, ...ends, '', ''].join('\r\n'));
    const [first = ''] = (await text(socket)).split('\r\n');
    return first.replace('HTTP/1.1 ', '');
  };
  return { access: server.access, reached, ask };
}

test('without the cookie a plain GET of a file of the build is answered, and nothing else', async () => {
  const { access, reached, ask } = await startServer();
  for (const path of OPEN) expect(await ask(`GET ${path}`), path).toBe('200 OK');

  const { appOrigin } = access;
  const paths = [
    '/preferences',
    '/bridge.js',
    '/bridge',
    '/upload?name=a.png',
    '/cv-asset/campaign/maps/coast.png',
    '/index.html',
    '/?key=1',
    '/assets',
    '/assets/',
    '/assets/other.js',
    '/assets/main.js?x',
    '/assets/main.js/',
    '/assets//main.js',
    '/assets/..\\preferences',
    '/assets/..\\secret.txt',
    '/assets/../preferences',
    '/assets/%2e%2e/preferences',
    '/assets/%2e%2e%2fpreferences',
    '/assets/..%5cpreferences',
    '/assets\\..\\preferences',
    '/.',
    '/./',
    '//',
    '//preferences',
    '/%2fpreferences',
    '/#/preferences',
    '\\preferences',
    'preferences',
    '*',
    `${appOrigin}/`,
    `${appOrigin}/preferences`,
    `${appOrigin}/assets/main.js`,
    'http://elsewhere.example/preferences',
  ];
  for (const path of paths) {
    expect(await ask(`GET ${path}`), path).toMatch(/^40[03] /);
    expect(await ask(`GET ${path}`, ...SOCKET), `a socket on ${path}`).toMatch(/^40[03] /);
  }
  for (const path of OPEN) {
    expect(await ask(`GET ${path}`, ...SOCKET), `a socket on ${path}`).toMatch(/^403 /);
    for (const method of ['HEAD', 'POST', 'PUT', 'DELETE', 'OPTIONS', 'PATCH', 'PROPFIND']) {
      expect(await ask(`${method} ${path}`), `${method} ${path}`).toMatch(/^403 /);
    }
  }
  expect(reached).toEqual([]);
});

const isRoot = process.getuid?.() === 0;

test.runIf(process.platform === 'linux' && isRoot)(
  'another user of this computer gets nothing, whatever they know (needs root to be tried)',
  async () => {
    const { access, reached, ask } = await startServer();
    const { name, value } = access.appCookie;
    const key = new URL(access.oneTimeAddress());
    const known = `Cookie: ${name}=${value}`;
    const own = await ask('GET /preferences', known);
    process.seteuid!(65_534);
    try {
      for (const path of [...OPEN, '/preferences', '/anything', key.pathname + key.search]) {
        expect(await ask(`GET ${path}`, known), path).toMatch(/^403 /);
        expect(await ask(`GET ${path}`, known, ...SOCKET), path).toMatch(/^403 /);
      }
    } finally {
      process.seteuid!(0);
    }
    expect(reached).toEqual([]);
    expect(own).toBe('200 OK');
    expect(await ask('GET /anything', known)).toBe('200 OK');
    expect(await ask('GET /bridge', known, ...SOCKET)).toMatch(/^101 /);
  },
);
