import { expect, test } from 'vitest';
import { pack, unpack } from './wire';

const bytes = (...values: number[]) => new Uint8Array(values);

test.each([
  ['nothing', null],
  ['bytes', bytes(0, 255, 10)],
  ['no bytes', bytes()],
  [
    'bytes among other fields',
    { a: bytes(1), name: 'Mirköö', b: bytes(2, 3), c: { $bytes: 'no' } },
  ],
  ['a list', [1, 'two']],
])('%s: what arrives is what was sent', (_, value) => {
  const message = { id: 7, ok: true, value } as const;
  expect(unpack(pack(message))).toEqual(message);
});
