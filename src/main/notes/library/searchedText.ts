import type { Block } from '@shared/notes/blocks';
import { blockRuns, isHeading } from '@shared/notes/blocks';
import { blockLines } from '@shared/notes/noteLines';
import { snippet } from '@shared/notes/paragraphLinks';

/** A text as a search goes through it: a line for each block that says something. */
export interface SearchedText {
  text: string;
  /** The same in small letters, as long as it is. */
  lower: string;
  /** Where each heading begins. */
  headings: { at: number; text: string }[];
  /** What it links to. */
  links: ReadonlySet<string>;
}

export function searchedText(blocks: readonly Block[]): SearchedText {
  const headings: SearchedText['headings'] = [];
  const lines: string[] = [];
  let at = 0;
  for (const block of blocks) {
    const [said] = blockLines([block]);
    if (!said) continue;
    const line = said.replace(/\s+/g, ' ').trim();
    if (isHeading(block)) headings.push({ at, text: line });
    lines.push(line);
    at += line.length + 1;
  }
  const text = lines.join('\n');
  const links = new Set(
    blocks.flatMap((block) => blockRuns(block).flat()).flatMap(({ link }) => link ?? []),
  );
  return { text, lower: searchWords(text), headings, links };
}

/**
 * Straight quotes find curly ones, and "zoe" finds Zoë. No letter becomes two, so places in both texts are
 * the same.
 */
export const searchWords = (text: string): string =>
  text
    .replaceAll('İ', 'I')
    .toLowerCase()
    .replace(/[‘’]/g, "'")
    .replace(/[“”]/g, '"')
    .replace(/[à-ɏḁ-ỿ]/g, (letter) => letter.normalize('NFD').charAt(0));

export interface TextHit {
  heading: number;
  headingText: string;
  text: string;
}

/** The lines with these words, at most so many. */
export function hitsIn({ text, lower, headings }: SearchedText, words: string, most: number) {
  const hits: TextHit[] = [];
  let heading = -1;
  for (let at = lower.indexOf(words); at >= 0 && hits.length < most; ) {
    const from = lower.lastIndexOf('\n', at) + 1;
    const end = lower.indexOf('\n', at);
    const line = text.slice(from, end < 0 ? undefined : end);
    while (headings[heading + 1] && headings[heading + 1]!.at <= from) heading++;
    hits.push({
      heading,
      headingText: headings[heading]?.text ?? '',
      text: snippet(line, at - from, at - from + words.length),
    });
    at = end < 0 ? -1 : lower.indexOf(words, end);
  }
  return hits;
}
