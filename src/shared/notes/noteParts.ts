import type { Block } from './blocks';

/** What stands on a note's page as one piece: a list has several blocks, anything else one. */
export interface NotePart {
  /** The places of its blocks in the note. */
  from: number;
  to: number;
  /** The card whose picture stands beside it. */
  picture?: string;
  /** Of a numbered list, the number that it begins with. */
  start?: number;
}

/** Pictures and stat blocks stand between the lines of a text, and end no list. */
export const isInserted = (block: Block): block is Block & { kind: 'pic' | 'stat' } =>
  block.kind === 'pic' || block.kind === 'stat';

/** The number of each numbered item; 0 for what is none. */
export function itemNumbers(blocks: readonly Block[]): number[] {
  let last = 0;
  return blocks.map((block) => {
    if (isInserted(block)) return 0;
    last = block.kind === 'number' ? last + 1 : 0;
    return last;
  });
}

const isItem = (block: Block | undefined): boolean =>
  block?.kind === 'bullet' || block?.kind === 'number';

/** Items in a row are a list. One with a picture beside it stands alone, and those after it are another. */
export function noteParts(
  blocks: readonly Block[],
  pictures: ReadonlyMap<number, string>,
): NotePart[] {
  const parts: NotePart[] = [];
  const numbers = itemNumbers(blocks);
  blocks.forEach((block, at) => {
    const last = parts.at(-1);
    const picture = pictures.get(at);
    const goesOn =
      last && !last.picture && !picture && isItem(block) && blocks[at - 1]!.kind === block.kind;
    if (goesOn) last.to = at + 1;
    else parts.push({ from: at, to: at + 1, picture, start: numbers[at] || undefined });
  });
  return parts;
}

const SHEET_PARTS = 40;

/** A long note in pieces that a window can draw one after the other, best cut where a heading stands. */
export function noteSheets(parts: readonly NotePart[], blocks: readonly Block[]): NotePart[][] {
  const sheets: NotePart[][] = [[]];
  for (const part of parts) {
    const { length } = sheets.at(-1)!;
    const isHead = /^h[12]$/.test(blocks[part.from]!.kind);
    if (length >= 2 * SHEET_PARTS || (length >= SHEET_PARTS && isHead)) sheets.push([]);
    sheets.at(-1)!.push(part);
  }
  return sheets;
}
