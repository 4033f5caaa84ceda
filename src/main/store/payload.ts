import { brotliCompressSync, brotliDecompressSync, constants } from 'node:zlib';
import type { RowChange } from './writer';

const SMALL = 1000;

/** Long payloads are compressed: a fight's whole state goes through the log at every click. */
export function encodePayload(changes: RowChange[]): string | Buffer {
  const text = JSON.stringify(changes);
  if (text.length < SMALL) return text;
  return brotliCompressSync(text, {
    params: {
      [constants.BROTLI_PARAM_QUALITY]: 5,
      [constants.BROTLI_PARAM_SIZE_HINT]: text.length,
    },
  });
}

export function decodePayload(payload: string | Buffer): RowChange[] {
  return JSON.parse(typeof payload === 'string' ? payload : String(brotliDecompressSync(payload)));
}
