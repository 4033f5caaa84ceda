import { type AskedSize, costOf } from '@shared/ai/costs';
import type { CostRange, ModelPrice } from '@shared/ai/prices';
import type { FilePreview } from './requests';

/** The question about one part of a file, beside the part's own words, and its answer. */
const PART = { sent: 1500, received: 2500 };
const CHARS_PER_TOKEN = 4;
const PICTURE_TOKENS = 1300;

export interface NotesCost {
  range: CostRange;
  unit: 'usd' | 'tokens';
}

/** About what it costs to have files read: in tokens while nobody knows the price. */
export function notesCost(
  files: readonly Pick<FilePreview, 'parts' | 'chars' | 'kind'>[],
  price: ModelPrice | null,
  isLocal = false,
): NotesCost {
  if (isLocal) return { range: [0, 0], unit: 'usd' };
  let [sent, received] = [0, 0];
  for (const { parts, chars, kind } of files) {
    const picture = kind === 'picture' ? PICTURE_TOKENS : 0;
    sent += parts * (PART.sent + picture) + chars / CHARS_PER_TOKEN;
    received += parts * PART.received;
  }
  const dollars = costOf(price, { sent, received });
  if (dollars !== null) return { range: [dollars * 0.6, dollars * 1.6], unit: 'usd' };
  const tokens = sent + received;
  return { range: [tokens * 0.7, tokens * 1.4], unit: 'tokens' };
}

/** About as many letters are sent at once. */
const PART_CHARS = 9000;

/** How long the questions about these lines are, and their answers. */
export function linesSize(lines: readonly string[]): AskedSize {
  const chars = lines.reduce((sum, line) => sum + line.length, 0);
  const parts = Math.ceil(chars / PART_CHARS);
  return {
    sent: parts * PART.sent + chars / CHARS_PER_TOKEN,
    received: parts * PART.received,
  };
}
