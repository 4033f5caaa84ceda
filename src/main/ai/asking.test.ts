import { gzipSync } from 'node:zlib';
import { AI_PROVIDERS, providerById } from '@shared/ai/services';
import { standInForTests } from '@tests/aiStandIn';
import { beforeEach, expect, test } from 'vitest';
import { AiError } from './aiError';
import { type AiUsage, generateText } from './generateText';
import { checkConnection, workingModels, writingModels } from './models';
import { extractJson } from './readJson';
import { resolve } from './service';

const KEY = 'a-secret-of-18-signs';
const standIn = standInForTests();
beforeEach(() => {
  standIn.sent.length = 0;
  standIn.replies = [];
  standIn.otherwise = 'The candle is lit.';
});

const service = (id: string, model = providerById(id)!.defaultModel || 'some-model') =>
  resolve(
    {
      provider: id,
      model,
      baseUrl: providerById(id)!.baseUrl.replace(/^https:..$/, 'https://a.b/v1'),
    },
    KEY,
  );
const QUESTION = { system: 'Be short.', prompt: 'Who is Mira?' };

test('every writing service understands the question, with a picture too, and counts its tokens', async () => {
  for (const { id } of AI_PROVIDERS.filter(({ kind }) => kind === 'text')) {
    const used: AiUsage[] = [];
    const images = [{ bytes: new Uint8Array([1, 2, 3]), mime: 'image/png' }];
    const onUsage = (usage: AiUsage) => used.push(usage);
    expect(await generateText(service(id), { ...QUESTION, images, onUsage })).toBe(
      'The candle is lit.',
    );
    expect(standIn.sent.at(-1)!.words).toContain('Who is Mira?');
    expect(JSON.stringify(standIn.sent.at(-1)!.body)).toContain('AQID');
    expect(used[0]!.tokensIn * used[0]!.tokensOut).toBeGreaterThan(0);
  }
});

test('each service is told in its own way how long the answer may be', async () => {
  const asked = async (id: string, model: string) => {
    await generateText(service(id, model), {
      ...QUESTION,
      maxTokens: 30,
      think: false,
      json: true,
    });
    return standIn.sent.at(-1)!.body;
  };
  expect(await asked('openai', 'gpt-5')).toMatchObject({ max_completion_tokens: 4000 });
  expect(await asked('groq', 'llama')).toMatchObject({ max_tokens: 30 });
  expect(await asked('gemini', 'gemini-2.5-flash')).toMatchObject({
    generationConfig: { maxOutputTokens: 30, thinkingConfig: { thinkingBudget: 0 } },
  });
  expect((await asked('gemini', 'gemini-2.5-pro')).generationConfig).toEqual({
    responseMimeType: 'application/json',
  });
});

test.each([
  [
    { status: 400, body: { error: { message: 'API key not valid' } } },
    /refused the API key \(API key not valid\)\. The key is wrong/,
  ],
  [
    { status: 401, body: { error: `no such key: ${KEY}` } },
    /refused the API key \(no such key: \(your key\)\)/,
  ],
  [
    { status: 503, body: '<html>\n <b>Bad</b>\n gateway</html>' },
    /on its own side \(503\) \(<html> <b>Bad<\/b> gateway<\/html>\)\. Its servers/,
  ],
  [{ status: 429, body: '' }, /too many requests at once \(429\)\. What to do/],
  [
    { status: 200, body: '<html>a login page</html>' },
    /sent back something that Corvane could not read/,
  ],
  [{ status: 200, body: { candidates: [] } }, /empty answer/],
  [
    { status: 302, body: '', headers: { location: 'https://elsewhere.example/v1' } },
    /sent the request on to elsewhere.example\. Your key was not sent there/,
  ],
])('what a service answers in place of a text becomes a sentence: %j', async (reply, sentence) => {
  standIn.replies = [reply];
  await expect(generateText(service('anthropic'), QUESTION)).rejects.toThrow(sentence);
});

test('an answer that would fill the memory is left, however small it was packed', async () => {
  const isPacked = { 'content-encoding': 'gzip' };
  const body = gzipSync(Buffer.alloc(300_000_000, ' '));
  standIn.replies = [{ status: 200, body, headers: isPacked }];
  await expect(generateText(service('openai'), QUESTION)).rejects.toThrow('sent over 10 MB');

  const deep = '['.repeat(1_000_000) + ']'.repeat(1_000_000);
  standIn.replies = [{ status: 200, body: deep }];
  await expect(generateText(service('openai'), QUESTION)).rejects.toThrow('could not read');
  expect(() => extractJson(`{"name": "[\\"[", "lists": ${deep}}`)).toThrow(AiError);
  expect(extractJson('{"name": "[\\"["}')).toEqual({ name: '["[' });
});

test('a broken answer is told from a good one, and stopping ends the wait at once', async () => {
  await expect(
    generateText(service('openai'), { ...QUESTION, valid: () => false }),
  ).rejects.toMatchObject({ kind: 'broken' });
  const stop = new AbortController();
  standIn.otherwise = () => new Promise(() => {});
  const asking = generateText(service('openai'), { ...QUESTION, signal: stop.signal });
  setTimeout(() => stop.abort(new Error('stopped')), 20);
  await expect(asking).rejects.toThrow('stopped');
});

test('a choice that can’t be asked says what is missing', () => {
  const choice = { provider: 'openai', model: 'gpt-5', baseUrl: 'https://api.openai.com/v1' };
  expect(() => resolve({ ...choice, provider: null }, KEY)).toThrow('No AI service is chosen');
  expect(() => resolve(choice, null)).toThrow('OpenAI (ChatGPT) needs an API key');
  expect(() => resolve({ ...choice, model: ' ' }, KEY)).toThrow('Choose a model');
  expect(() => resolve({ ...choice, baseUrl: 'https://' }, KEY)).toThrow('not a web address');
});

test('only models that answer are offered, the newest first', async () => {
  expect(writingModels(['gpt-4.1', 'gpt-5-mini', 'gpt-5-search', 'gpt-5', 'gpt-5'])).toEqual([
    'gpt-5',
    'gpt-5-mini',
    'gpt-4.1',
  ]);
  standIn.otherwise = ({ method, body }) =>
    method === 'GET' || body.model === 'gpt-5' ? 'ok' : { status: 404, body: {} };
  expect(await workingModels(service('openai'))).toEqual(['gpt-5']);
  standIn.otherwise = ({ method }) => (method === 'GET' ? 'ok' : { status: 402, body: {} });
  await expect(workingModels(service('openai'))).rejects.toThrow('out of credit');
});

test('the test of a connection says what the service said', async () => {
  expect(await checkConnection(service('gemini'))).toBe(
    'Google Gemini answered: “The candle is lit.”',
  );
  expect(await checkConnection(service('stability'))).toBe('Stability AI accepted the key.');
  expect(await checkConnection(service('fal'))).toContain('no free check');
  expect(standIn.sent).toHaveLength(2);
});
