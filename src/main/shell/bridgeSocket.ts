import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import type { AnswerEnvelope } from '@shared/shell/contract';
import { type RawData, WebSocketServer } from 'ws';
import { type Answering, type Asking, MESSAGE_MAX_BYTES, pack, unpack } from '../../bridge/wire';
import { keptAnswers } from '../store/keptAnswers';
import { logError } from './errorLog';
import { Page, type Pages } from './pages';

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
      const page = new Page(query.get('page') ?? '', query.get('route') ?? '', webSocket);
      pages.add(page);
      webSocket.on('error', (error) => logError('the connection of a window', error));
      webSocket.on('message', (data, isBinary) => {
        void page.run(reply(page, textOrBytes(data, isBinary), answer));
      });
    });
  };
}

async function reply(page: Page, message: string | Uint8Array, answer: Answer): Promise<void> {
  const asking = unpack(message) as Asking;
  const answered = await answer(asking.channel.replace(/^cv:/, ''), asking.value, page);
  page.socket.send(pack(answering(asking, answered, page)));
}

/** What a window asks for after every change, it keeps: of that it gets only what changed. */
function answering({ id, channel, value }: Asking, answer: AnswerEnvelope, page: Page): Answering {
  if (!answer.ok || !keptAnswers.has(answer.value as object)) return { id, ...answer };
  const question = `${channel} ${JSON.stringify(value)}`;
  return { id, ok: true, ...page.sent.next(question, answer.value) };
}

function textOrBytes(data: RawData, isBinary: boolean): string | Uint8Array {
  const bytes = data as Buffer;
  return isBinary ? bytes : bytes.toString();
}
