import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, onTestFinished, test } from 'vitest';
import { WebSocket } from 'ws';
import { bridgeSocket } from './bridgeSocket';
import { Pages } from './pages';

/** A connection to a core that answers with what it was asked. */
async function connect(): Promise<WebSocket> {
  const server = createServer();
  const echo = async (_channel: string, value: unknown) => ({ ok: true, value }) as const;
  server.on('upgrade', bridgeSocket(new Pages(), echo));
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const { port } = server.address() as AddressInfo;
  const socket = new WebSocket(`ws://127.0.0.1:${port}/bridge`);
  onTestFinished(() => {
    socket.terminate();
    server.close();
  });
  await once(socket, 'open');
  return socket;
}

test.each(['{', 'null', '[]', '{"id":1}', '{"id":"1","channel":"cv:board:view"}', Buffer.alloc(3)])(
  'a message that is no request ends its connection: %j',
  async (message) => {
    const socket = await connect();
    socket.send('{"id":7,"channel":"cv:board:view"}');
    const [answer] = await once(socket, 'message');
    expect(JSON.parse(String(answer))).toEqual({ id: 7, ok: true });
    socket.send(message);
    expect((await once(socket, 'close'))[0]).toBe(1007);
  },
);
