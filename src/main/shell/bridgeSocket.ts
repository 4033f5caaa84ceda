import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import type { AnswerEnvelope } from '@shared/shell/contract';
import { type RawData, WebSocketServer } from 'ws';
import { type Answering, type Asking, MESSAGE_MAX_BYTES, pack, unpack } from '../../bridge/wire';
import { tagOf } from '../store/keptAnswers';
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
  const { id, channel, value, have } = unpack(message) as Asking;
  const answered = await answer(channel.replace(/^cv:/, ''), value, page);
  page.socket.send(pack(answering(id, answered, have)));
}

/** An answer that the window still holds is not sent again. */
function answering(id: number, answer: AnswerEnvelope, have?: number): Answering {
  if (!answer.ok) return { id, ...answer };
  const tag = tagOf(answer.value);
  if (tag !== undefined && tag === have) return { id, ok: true, same: true };
  return { id, ...answer, tag };
}

function textOrBytes(data: RawData, isBinary: boolean): string | Uint8Array {
  const bytes = data as Buffer;
  return isBinary ? bytes : bytes.toString();
}
