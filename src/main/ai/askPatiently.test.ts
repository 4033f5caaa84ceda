import { providerById } from '@shared/ai/services';
import { standInForTests } from '@tests/aiStandIn';
import { expect, test } from 'vitest';
import { AiError, type AiFailure } from './aiError';
import { askPatiently, MINUTE } from './askPatiently';
import type { ResolvedService } from './service';
import { call } from './transport';

const standIn = standInForTests();

/** Asks without a pause; answers what came of it and what was waited for. */
async function patiently(ask: () => Promise<string>) {
  const said: string[] = [];
  const patience = {
    signal: new AbortController().signal,
    longestMs: MINUTE,
    say: (text: string) => void said.push(text),
  };
  const answer = askPatiently(ask, patience, async () => undefined as never);
  return { answer: await answer.catch(({ kind }) => kind), said };
}

test.each<{ fails: AiFailure[]; waits: number; answer?: string }>([
  { fails: ['passing', 'passing'], waits: 2 },
  { fails: ['broken'], waits: 0 },
  { fails: ['broken', 'broken'], waits: 0, answer: 'broken' },
  { fails: ['setup'], waits: 0, answer: 'setup' },
  { fails: Array(99).fill('passing'), waits: 4, answer: 'passing' },
])('after $fails it has waited $waits times', async ({ fails, waits, answer = 'yes' }) => {
  const left = [...fails];
  const asked = await patiently(async () => {
    const kind = left.shift();
    if (kind) throw new AiError(kind, 'In whatever words.');
    return 'yes';
  });
  expect([asked.answer, asked.said.length]).toEqual([answer, waits]);
});

test('a service that is slow, busy, faulty or out of reach is waited for, however its failure is worded', async () => {
  const info = providerById('ollama')!;
  const service: ResolvedService = { info, model: 'any', baseUrl: standIn.address, key: null };
  // The last address is one that nobody can be reached at.
  const addresses = [...Array(3).fill(`${standIn.address}/ollama`), 'http://127.0.0.1:1'];
  standIn.replies = [
    { status: 429, body: '' },
    { status: 503, body: '' },
  ];
  standIn.otherwise = () => new Promise(() => {});
  const { answer, said } = await patiently(async () => {
    const address = addresses.shift();
    if (!address) return 'read';
    return call(service, address, { method: 'POST', body: '{}' }, { withinMs: 200 });
  });
  expect([answer, said.length]).toEqual(['read', 4]);
});
