import { AiError } from './aiError';
import { anthropicHeaders, bearer, generateText, TEXT_TIMEOUT } from './generateText';
import type { ResolvedService } from './service';
import { call } from './transport';

const MOST_TRIED = 12;
const TRIED_WITHIN_MS = 25_000;

/** The models that a service says it has. */
async function listModels(service: ResolvedService): Promise<string[]> {
  const { info, baseUrl, key } = service;
  const get = <Answer>(path: string, headers: Record<string, string> = {}) =>
    call<Answer>(service, baseUrl + path, { headers }, { withinMs: TEXT_TIMEOUT });

  switch (info.protocol) {
    case 'anthropic':
      return idsOf(await get('/v1/models?limit=100', anthropicHeaders(key)));
    case 'openai':
    case 'openai-image': {
      const ids = idsOf(await get('/models', bearer(key)));
      if (info.protocol === 'openai-image') return ids.filter((id) => /image|dall-e/.test(id));
      return info.id === 'openai' ? ids.filter(isChatModel) : ids;
    }
    case 'gemini':
    case 'gemini-image': {
      const answer = await get<{ models?: unknown }>('/models?pageSize=200', {
        'x-goog-api-key': key ?? '',
      });
      return (Array.isArray(answer?.models) ? answer.models : [])
        .filter((model) => model?.supportedGenerationMethods?.includes?.('generateContent'))
        .map((model) => String(model.name ?? '').replace(/^models\//, ''))
        .filter((name) =>
          info.protocol === 'gemini-image'
            ? name.includes('image')
            : name && !/image|tts|embedding/.test(name),
        );
    }
    case 'sd-webui': {
      const models = await get<{ title?: string; model_name?: string }[]>('/sdapi/v1/sd-models');
      if (!Array.isArray(models)) return [];
      return models.map(({ title, model_name }) => title || model_name || '').filter(Boolean);
    }
    default:
      return info.models;
  }
}

function idsOf(answer: { data?: unknown } | null): string[] {
  const models = Array.isArray(answer?.data) ? answer.data : [];
  return models
    .map((model) => model?.id)
    .filter((id) => typeof id === 'string' && id)
    .sort();
}

const isChatModel = (id: string) =>
  /^(gpt|o\d|chatgpt)/.test(id) && !/image|audio|realtime|tts|transcribe|search|embedding/.test(id);

const NOT_FOR_WRITING =
  /preview|exp|tts|audio|realtime|live|embed|thinking|learnlm|gemma|aqa|robotics|computer-use|transcribe|search|moderation/i;

/** Those that may write well, the newest first. */
export function writingModels(names: string[]): string[] {
  const version = (name: string) => Number(name.match(/\d+(\.\d+)?/)?.[0] ?? 0);
  return [...new Set(names)]
    .filter((name) => !NOT_FOR_WRITING.test(name))
    .sort((a, b) => version(b) - version(a) || a.localeCompare(b));
}

/** The models that answer with this key. */
export async function workingModels(service: ResolvedService): Promise<string[]> {
  const models = await listModels(service);
  if (service.info.local || service.info.kind === 'image') return models;

  const tried = writingModels(models).slice(0, MOST_TRIED);
  let firstFailure: unknown;
  const works = await Promise.all(
    tried.map((model) =>
      tryModel({ ...service, model }).then(
        () => true,
        (failure) => {
          firstFailure ??= failure;
          return false;
        },
      ),
    ),
  );
  const working = tried.filter((_, at) => works[at]);
  if (working.length === 0 && firstFailure) throw firstFailure;
  return working;
}

async function tryModel(service: ResolvedService): Promise<void> {
  const signal = AbortSignal.timeout(TRIED_WITHIN_MS);
  try {
    await generateText(service, {
      system: 'Answer with one word.',
      prompt: 'Say ok.',
      maxTokens: 30,
      think: false,
      signal,
    });
  } catch (failure) {
    throw signal.aborted
      ? new AiError('passing', `no answer in ${TRIED_WITHIN_MS / 1000} seconds`)
      : failure;
  }
}

/** One short question, or a free look at the account: whether the service can be used. */
export async function checkConnection(service: ResolvedService): Promise<string> {
  const { info, baseUrl, key } = service;
  if (info.kind === 'text') {
    const reply = await generateText(service, {
      system: 'You are a terse test endpoint.',
      prompt: 'Reply with the words: The candle is lit.',
      maxTokens: 30,
    });
    return `${info.name} answered: “${reply.slice(0, 120)}”`;
  }
  const account = ACCOUNTS[info.protocol];
  if (account) {
    const headers = bearer(key);
    await call(service, baseUrl + account, { headers }, { withinMs: TEXT_TIMEOUT });
    return `${info.name} accepted the key.`;
  }
  if (info.protocol === 'fal') {
    return 'fal has no free check: the key is tried on the first picture.';
  }
  const { length } = await listModels(service);
  const models = length === 1 ? '1 model' : `${length} models`;
  return `${info.name} is reachable${length ? ` (${models})` : ''}.`;
}

/** Where a service tells of the account, free of charge. */
const ACCOUNTS: Partial<Record<string, string>> = {
  stability: '/v1/user/account',
  replicate: '/account',
};
