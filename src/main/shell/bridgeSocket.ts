import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import type { AnswerEnvelope } from '@shared/shell/contract';
import { type RawData, type WebSocket, WebSocketServer } from 'ws';
import { type Answering, type Asking, MESSAGE_MAX_BYTES, pack, unpack } from '../../bridge/wire';
import type { Page, Pages } from './pages';

type Answer = (channel: string, input: unknown, page: Page) => Promise<AnswerEnvelope>;

/** The core's end of the connection that `src/bridge` opens from every page. */
export function bridgeSocket(pages: Pages, answer: Answer) {
  const sockets = new WebSocketServer({
    noServer: true,
    perMessageDeflate: false,
    maxPayload: MESSAGE_MAX_BYTES,
  });

  return (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    const query = new URL(request.url ?? '/', 'http://localhost').searchParams;
    sockets.handleUpgrade(request, socket, head, (webSocket) => {
      const page: Page = {
        id: query.get('page') ?? '',
        route: query.get('route') ?? '',
        socket: webSocket,
      };
      pages.add(page);
      serve(webSocket, (channel, input) => answer(channel, input, page));
    });
  };
}

function serve(
  socket: WebSocket,
  answer: (channel: string, input: unknown) => Promise<AnswerEnvelope>,
): void {
  socket.on('error', () => socket.terminate());
  socket.on('message', async (data, isBinary) => {
    const { id, channel, value } = unpack(textOrBytes(data, isBinary)) as Asking;
    const answered: Answering = { id, ...(await answer(channel.replace(/^cv:/, ''), value)) };
    socket.send(pack(answered));
  });
}

function textOrBytes(data: RawData, isBinary: boolean): string | Uint8Array {
  const bytes = data as Buffer;
  return isBinary ? bytes : bytes.toString();
}
