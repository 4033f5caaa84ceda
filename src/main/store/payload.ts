import { brotliCompressSync, brotliDecompressSync, constants } from 'node:zlib';
import { editsBetween } from './textEdits';
import type { RowChange } from './writer';

/** In characters: shorter texts are stored whole, shorter payloads uncompressed. */
const LONG = 1000;

/**
 * A step's changes as the log stores them. A fight's whole state goes through the log at
 * every click, so of long texts only the places that changed are kept.
 */
export function encodePayload(changes: RowChange[]): string | Buffer {
  const text = JSON.stringify(changes.map(withoutLongTexts));
  if (text.length < LONG) return text;
  const quality = { [constants.BROTLI_PARAM_QUALITY]: 4 };
  return brotliCompressSync(text, { params: quality });
}

export function decodePayload(payload: string | Buffer): RowChange[] {
  return JSON.parse(typeof payload === 'string' ? payload : String(brotliDecompressSync(payload)));
}

function withoutLongTexts(change: RowChange): RowChange {
  if (!change.before || !change.after) return change;
  const [before, after] = [{ ...change.before }, { ...change.after }];
  let { edits } = change;
  for (const [column, to] of Object.entries(after)) {
    const from = before[column];
    if (typeof from !== 'string' || typeof to !== 'string') continue;
    if (from.length < LONG || to.length < LONG) continue;
    edits = { ...edits, [column]: editsBetween(from, to) };
    delete before[column];
    delete after[column];
  }
  return { ...change, before, after, edits };
}
