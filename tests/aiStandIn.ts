import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type ImageProtocol, providerById } from '@shared/ai/services';
import { afterAll, beforeAll } from 'vitest';
import {
  drawn,
  finishedPicture,
  readForm,
  readJsonBody,
  refusedDrawing,
  type SentPicture,
} from './drawingStandIn';

/** One request as a service would have seen it. */
export interface Sent {
  /** The service that was meant. */
  service: string;
  method: string;
  path: string;
  headers: IncomingMessage['headers'];
  /** The body, when it was JSON; of a form, its texts. */
  body: Record<string, unknown>;
  /** All words of the question, system text included. */
  words: string;
  /** The pictures that went along to be drawn from, in their order. */
  pictures: SentPicture[];
}

/**
 * A text to answer: a service that draws answers a picture of what it was sent. Or a status with what the
 * service says of it; bytes are answered as a picture.
 */
export type Reply = string | { status: number; body: unknown; headers?: Record<string, string> };

export interface StandIn {
  /** For `CV_AI_STAND_IN`. */
  address: string;
  /** What was asked so far, the oldest first. */
  sent: Sent[];
  /** What is answered next, one after the other; afterwards `otherwise` holds. */
  replies: Reply[];
  otherwise: Reply | ((sent: Sent) => Reply | Promise<Reply>);
  end(): Promise<void>;
}

/** Stands in while the tests of a file run; the program that they start asks nobody else. */
export function standInForTests(): StandIn {
  const standIn = {} as StandIn;
  beforeAll(async () => {
    await startStandIn(standIn);
    process.env.CV_AI_STAND_IN = standIn.address;
  });
  afterAll(async () => {
    delete process.env.CV_AI_STAND_IN;
    await standIn.end();
  });
  return standIn;
}

/**
 * Speaks for every AI service, on this computer. It is as strict as they are: a missing header or a
 * field that the real service doesn't know is refused.
 */
async function startStandIn(standIn: StandIn): Promise<void> {
  const server = createServer(async (request, response) => {
    const chunks: Buffer[] = [];
    for await (const chunk of request) chunks.push(chunk as Buffer);
    const sent = await readRequest(request, Buffer.concat(chunks));
    const fetched = finishedPicture(sent);
    if (fetched) return void response.end(fetched);
    standIn.sent.push(sent);
    const refusal = refusalOf(sent);
    const next = standIn.replies.shift() ?? standIn.otherwise;
    const reply = refusal ?? (typeof next === 'function' ? await next(sent) : next);
    const answer =
      typeof reply === 'string' ? { status: 200, body: await spoken(sent, reply) } : reply;
    const { body } = answer;
    const isPicture = body instanceof Uint8Array;
    const isText = typeof body === 'string';
    response.writeHead(answer.status, {
      'Content-Type': isPicture ? 'image/png' : isText ? 'text/html' : 'application/json',
      ...('headers' in answer ? answer.headers : {}),
    });
    response.end(isPicture || isText ? body : JSON.stringify(body));
  });
  // A line that is closed just as the next question goes out fails that question.
  server.keepAliveTimeout = 0;
  await new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready));
  const { port } = server.address() as AddressInfo;
  Object.assign(standIn, {
    address: `http://127.0.0.1:${port}`,
    sent: [],
    replies: [],
    otherwise: 'The candle is lit.',
    end: () =>
      new Promise((ended) => {
        server.close(() => ended());
        server.closeAllConnections();
      }),
  } satisfies StandIn);
}

async function readRequest(request: IncomingMessage, bytes: Buffer): Promise<Sent> {
  const [, service = '', ...path] = request.url!.split('/');
  const type = request.headers['content-type'] ?? '';
  const { body, pictures } = type.includes('multipart')
    ? await readForm(bytes, type)
    : await readJsonBody(type.includes('json') ? JSON.parse(bytes.toString()) : {});
  return {
    service,
    method: request.method!,
    path: `/${path.join('/')}`,
    headers: request.headers,
    body,
    words: textsIn(body).join('\n'),
    pictures,
  };
}

/** Every text of a question, wherever its protocol puts it. */
function textsIn(value: unknown, name = ''): string[] {
  if (typeof value === 'string') return /^(text|content|system|prompt)$/.test(name) ? [value] : [];
  if (Array.isArray(value)) return value.flatMap((each) => textsIn(each, name));
  if (value === null || typeof value !== 'object') return [];
  return Object.entries(value).flatMap(([key, each]) => textsIn(each, key));
}

/** What each protocol knows: the headers that must be there, and every field that may. */
const TEXT_RULES = {
  anthropic: {
    headers: ['x-api-key', 'anthropic-version'],
    fields: ['model', 'max_tokens', 'system', 'messages'],
  },
  openai: {
    headers: [],
    fields: ['model', 'messages', 'max_tokens', 'max_completion_tokens', 'response_format'],
  },
  gemini: {
    headers: ['x-goog-api-key'],
    fields: ['systemInstruction', 'contents', 'generationConfig'],
  },
} as const;

function refusalOf(sent: Sent): Reply | null {
  const { service, method, headers, body } = sent;
  const info = providerById(service);
  if (!info) return refuse(404, `no service is called ${service}`);
  if (info.kind === 'image' && sent.method === 'POST') {
    const [status, message] = refusedDrawing(sent, info.protocol as ImageProtocol) ?? [];
    return status ? refuse(status, message!) : null;
  }
  const rules = TEXT_RULES[info.protocol as keyof typeof TEXT_RULES];
  if (!rules) return null;
  if (
    info.protocol === 'openai' &&
    info.needsKey &&
    !/^Bearer .+/.test(headers.authorization ?? '')
  ) {
    return refuse(401, 'no authorization');
  }
  const missing = rules.headers.find((name) => !headers[name]);
  if (missing) return refuse(401, `the header ${missing} is missing`);
  if (method === 'GET') return null;
  const unknown = Object.keys(body).find(
    (name) => !(rules.fields as readonly string[]).includes(name),
  );
  if (unknown) return refuse(400, `${unknown}: unknown field`);
  return null;
}

const refuse = (status: number, message: string): Reply => ({
  status,
  body: { error: { message } },
});

/** The text as the service that was asked would wrap it; a list of models for whoever asks for one. */
async function spoken(sent: Sent, text: string): Promise<unknown> {
  const { service, method, body } = sent;
  const info = providerById(service)!;
  if (info.kind === 'image' && method === 'POST')
    return drawn(sent, info.protocol as ImageProtocol);
  if (method === 'GET') {
    return info.protocol === 'gemini'
      ? {
          models: info.models.map((model) => ({
            name: `models/${model}`,
            supportedGenerationMethods: ['generateContent'],
          })),
        }
      : { data: info.models.map((id) => ({ id })) };
  }
  const tokensIn = Math.ceil(JSON.stringify(body).length / 4);
  const tokensOut = Math.ceil(text.length / 4);
  switch (info.protocol) {
    case 'anthropic':
      return {
        content: [{ type: 'text', text }],
        usage: { input_tokens: tokensIn, output_tokens: tokensOut },
      };
    case 'gemini':
      return {
        candidates: [{ content: { parts: [{ text }] } }],
        usageMetadata: { promptTokenCount: tokensIn, candidatesTokenCount: tokensOut },
      };
    default:
      return {
        choices: [{ message: { content: text } }],
        usage: { prompt_tokens: tokensIn, completion_tokens: tokensOut },
      };
  }
}
