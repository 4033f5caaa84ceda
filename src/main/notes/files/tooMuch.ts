import { MB } from '@shared/basics/bytes';
import type { Block } from '@shared/notes/blocks';

/*
 * What is read of one file. Books of 1,500 pages have less; more than this takes minutes, and gigabytes of
 * memory.
 */

/** Of a Word file, with all that it says of how the text looks. */
export const MOST_UNPACKED_MB = 40;
const MOST_TEXT_MB = 10;
const MOST_PARAGRAPHS = 60_000;

/** A file with more in it than Corvane reads. What is in it may be sound. */
export class TooMuch extends Error {
  constructor(has: string, options?: ErrorOptions) {
    super(
      `This file ${has}, more than Corvane reads of one. Split it into several files.`,
      options,
    );
  }
}

export function refuseTooLarge(bytes: number): void {
  if (bytes > MOST_TEXT_MB * MB) throw new TooMuch(`has over ${MOST_TEXT_MB} MB of text`);
}

export function refuseTooLong(blocks: Block[]): Block[] {
  if (blocks.length > MOST_PARAGRAPHS) {
    throw new TooMuch(`has over ${MOST_PARAGRAPHS.toLocaleString('en')} paragraphs`);
  }
  return blocks;
}
