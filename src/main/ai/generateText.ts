import type { TextProtocol } from '@shared/ai/services';
import { AiError } from './aiError';
import type { ResolvedService } from './service';
import { call } from './transport';

/** For a short answer, and for everything that isn't an answer. */
export const TEXT_TIMEOUT = 90_000;
/** Slow models write some 50 tokens a second. */
const MS_PER_TOKEN = 20;
const USUAL_TOKENS = 1200;
/** The models of this service think first, and that counts, too. */
const LEAST_OPENAI_TOKENS = 4000;

export interface PictureData {
  bytes: Uint8Array;
  /** "image/png" … */
  mime: string;
}

/** The tokens that one request used. */
export interface AiUsage {
  tokensIn: number;
  tokensOut: number;
}

export interface TextRequest {
  /** What the service is to do, and how. */
  system: string;
  prompt: string;
  images?: PictureData[];
  /** How long the answer may be; 1,200 when absent. */
  maxTokens?: number;
  /** The answer is to be JSON. */
  json?: boolean;
  /** No: quick models are asked not to think first. */
  think?: boolean;
  /** An answer that fails this counts as broken. */
  valid?(text: string): boolean;
  onUsage?(usage: AiUsage): void;
  signal?: AbortSignal;
}

/** Asks a service for a text. */
export async function generateText(
  service: ResolvedService,
  request: TextRequest,
): Promise<string> {
  const { info, model, key, baseUrl } = service;
  const speak = PROTOCOLS[info.protocol as TextProtocol];
  if (!speak) {
    throw new AiError('setup', `${info.name} draws images; choose a writing service for text.`);
  }

  const maxTokens = request.maxTokens ?? USUAL_TOKENS;
  const { path, headers, body } = speak.ask({ ...request, maxTokens }, { id: info.id, model, key });
  const answer = await call<unknown>(
    service,
    baseUrl + path,
    {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', ...headers },
      body: JSON.stringify(body),
    },
    { withinMs: Math.max(TEXT_TIMEOUT, maxTokens * MS_PER_TOKEN), signal: request.signal },
  );
  request.onUsage?.(usageOf(answer));
  const text = readOr(() => speak.read(answer), '').trim();
  if (!text) {
    throw new AiError(
      'empty',
      `${info.name} sent back an empty answer. Try again or choose another model.`,
    );
  }
  if (request.valid && !request.valid(text)) {
    throw new AiError('broken', 'The AI answer came back cut off or broken.');
  }
  return text;
}

interface Speaker {
  id: string;
  model: string;
  key: string | null;
}

/** How one family of services is spoken to. */
interface Protocol {
  ask(
    request: TextRequest & { maxTokens: number },
    speaker: Speaker,
  ): { path: string; headers: Record<string, string>; body: object };
  /** The text in an answer; fails, or gives none, where it has another form. */
  read(answer: unknown): string;
}

const base64 = ({ bytes }: PictureData) => Buffer.from(bytes).toString('base64');

const textsOf = (parts: { type?: string; text?: string }[]): string =>
  parts.map(({ text }) => text ?? '').join('');

const PROTOCOLS: Record<TextProtocol, Protocol> = {
  anthropic: {
    ask: ({ system, prompt, images = [], maxTokens }, { model, key }) => ({
      path: '/v1/messages',
      headers: anthropicHeaders(key),
      body: {
        model,
        max_tokens: maxTokens,
        system,
        messages: [
          {
            role: 'user',
            content: images.length
              ? [
                  ...images.map((image) => ({
                    type: 'image',
                    source: { type: 'base64', media_type: image.mime, data: base64(image) },
                  })),
                  { type: 'text', text: prompt },
                ]
              : prompt,
          },
        ],
      },
    }),
    read: (answer) =>
      textsOf(
        (answer as { content: { type: string; text?: string }[] }).content.filter(
          ({ type }) => type === 'text',
        ),
      ),
  },

  openai: {
    ask: ({ system, prompt, images = [], maxTokens, json }, { id, model, key }) => ({
      path: '/chat/completions',
      headers: { ...bearer(key), ...(id === 'openrouter' && { 'X-Title': 'Corvane' }) },
      body: {
        model,
        messages: [
          { role: 'system', content: system },
          {
            role: 'user',
            content: images.length
              ? [
                  { type: 'text', text: prompt },
                  ...images.map((image) => ({
                    type: 'image_url',
                    image_url: { url: `data:${image.mime};base64,${base64(image)}` },
                  })),
                ]
              : prompt,
          },
        ],
        ...(id === 'openai'
          ? { max_completion_tokens: Math.max(maxTokens, LEAST_OPENAI_TOKENS) }
          : { max_tokens: maxTokens }),
        ...(id === 'openai' && json && { response_format: { type: 'json_object' } }),
      },
    }),
    read: (answer) =>
      (answer as { choices: { message: { content: string } }[] }).choices[0]!.message.content,
  },

  gemini: {
    ask: ({ system, prompt, images = [], maxTokens, json, think }, { model, key }) => ({
      path: `/models/${encodeURIComponent(model)}:generateContent`,
      headers: { 'x-goog-api-key': key ?? '' },
      body: {
        systemInstruction: { parts: [{ text: system }] },
        contents: [
          {
            role: 'user',
            parts: [
              ...images.map((image) => ({
                inlineData: { mimeType: image.mime, data: base64(image) },
              })),
              { text: prompt },
            ],
          },
        ],
        generationConfig: {
          ...(think === false &&
            /flash/i.test(model) && {
              thinkingConfig: { thinkingBudget: 0 },
              maxOutputTokens: maxTokens,
            }),
          ...(json && { responseMimeType: 'application/json' }),
        },
      },
    }),
    read: (answer) =>
      textsOf(
        (answer as { candidates: { content: { parts: { text?: string }[] } }[] }).candidates[0]!
          .content.parts,
      ),
  },
};

export const anthropicHeaders = (key: string | null) => ({
  'x-api-key': key ?? '',
  'anthropic-version': '2023-06-01',
});

export const bearer = (key: string | null): Record<string, string> =>
  key ? { Authorization: `Bearer ${key}` } : {};

/** Each family of services counts in its own words. */
function usageOf(answer: unknown): AiUsage {
  const { usageMetadata, usage } = (answer ?? {}) as {
    usageMetadata?: Record<string, number>;
    usage?: Record<string, number>;
  };
  const counts = usageMetadata ?? usage ?? {};
  const of = (name: string) => (typeof counts[name] === 'number' ? counts[name] : 0);
  return usageMetadata
    ? {
        tokensIn: of('promptTokenCount'),
        tokensOut: of('candidatesTokenCount') + of('thoughtsTokenCount'),
      }
    : {
        tokensIn: of('input_tokens') || of('prompt_tokens'),
        tokensOut: of('output_tokens') || of('completion_tokens'),
      };
}

/** An answer of another form than the service promises has no text. */
function readOr(read: () => unknown, otherwise: string): string {
  try {
    const text = read();
    return typeof text === 'string' ? text : otherwise;
  } catch {
    return otherwise;
  }
}
