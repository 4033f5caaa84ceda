import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { buffer } from 'node:stream/consumers';
import { logError } from '@main/basics/errorLog';
import type { AnswerEnvelope } from '@shared/basics/contract';
import { type RawData, WebSocketServer } from 'ws';
import { z } from 'zod';
import { type Answering, type Asking, MESSAGE_MAX_BYTES, pack, unpack } from '../../bridge/wire';
import { keptAnswers } from '../store/keptAnswers';
import { Page, type Pages } from './pages';
import type { Route } from './server';

export type Answer = (channel: string, input: unknown, page: Page) => Promise<AnswerEnvelope>;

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
        const asking = readAsking(textOrBytes(data, isBinary));
        if (!asking) webSocket.close(UNREADABLE);
        else if (page.hears(asking.id, true)) void page.run(reply(page, asking, answer));
      });
    });
  };
}

/** Hears what a page says as it goes, when its connection may be cut off already. Nobody waits for an answer. */
export const lastWords =
  (pages: Pages, answer: Answer): Route =>
  async (request, response, url) => {
    const page = pages.byId(url.searchParams.get('page'));
    const isText = request.headers['content-type']?.startsWith('text/') ?? false;
    const asking =
      request.method === 'POST' && readAsking(textOrBytes(await buffer(request), !isText));
    if (page && asking && page.hears(asking.id, false)) await page.run(reply(page, asking, answer));
    response.writeHead(page && asking ? 204 : 404).end();
  };

/** What a connection that speaks in another way is closed with. */
const UNREADABLE = 1007;

const AskingForm = z.object({ id: z.int(), channel: z.string(), value: z.unknown().optional() });

function readAsking(message: string | Uint8Array): Asking | null {
  try {
    return AskingForm.parse(unpack(message)) as Asking;
  } catch {
    return null;
  }
}

async function reply(page: Page, asking: Asking, answer: Answer): Promise<void> {
  const answered = await answer(asking.channel.replace(/^cv:/, ''), asking.value, page);
  page.socket.send(packed(asking, answered, page));
}

/** An answer that can't be sent, such as one that is too long, is told as a failure. */
function packed(asking: Asking, answer: AnswerEnvelope, page: Page): string | Uint8Array {
  try {
    return pack(answering(asking, answer, page));
  } catch (failure) {
    logError(asking.channel, failure);
    return pack({
      id: asking.id,
      ok: false,
      error: 'There is too much of it to be shown at once.',
    });
  }
}

/** What a window asks for after every change, it keeps: of that it gets only what changed. */
function answering({ id, channel, value }: Asking, answer: AnswerEnvelope, page: Page): Answering {
  if (!answer.ok || typeof answer.value !== 'object' || !answer.value) return { id, ...answer };
  const question = `${channel} ${JSON.stringify(value)}`;
  const isKept = keptAnswers.has(answer.value) || page.sent.isAskedAgain(question);
  if (!isKept) return { id, ...answer };
  return { id, ok: true, ...page.sent.next(question, answer.value) };
}

function textOrBytes(data: RawData, isBinary: boolean): string | Uint8Array {
  const bytes = data as Buffer;
  return isBinary ? bytes : bytes.toString();
}
