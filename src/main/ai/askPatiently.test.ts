import { expect, test } from 'vitest';
import { AiError, BROKEN_REPLY } from './aiError';
import { askPatiently, MINUTE } from './askPatiently';

const SAYS_SO = 'It says the account is out of credit or got too many requests at once.';
const busy = new AiError(SAYS_SO, 429);
const broken = new AiError(BROKEN_REPLY);

test.each([
  { what: 'a busy service', fails: [busy, new AiError('Could not reach it.')], waits: 2 },
  { what: 'a broken answer', fails: [broken], waits: 0 },
  { what: 'two broken answers', fails: [broken, broken], waits: 0, failure: BROKEN_REPLY },
  { what: 'no credit', fails: [new AiError(SAYS_SO, 402)], waits: 0, failure: SAYS_SO },
  { what: 'a service busy all day', fails: Array(99).fill(busy), waits: 4, failure: SAYS_SO },
])('$what: it waits $waits times', async ({ fails, waits, failure }) => {
  const left = [...fails];
  const ask = async () => {
    const next = left.shift();
    if (next) throw next;
    return 'yes';
  };
  const said: string[] = [];
  const patience = {
    signal: new AbortController().signal,
    longestMs: MINUTE,
    say: (text: string) => void said.push(text),
  };
  const answer = askPatiently(ask, patience, async () => undefined as never);
  expect(await answer.catch(({ message }) => message)).toBe(failure ?? 'yes');
  expect(said).toHaveLength(waits);
});
