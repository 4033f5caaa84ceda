import { Colour } from '@shared/basics/schemas';
import { z } from 'zod';

/** A longer text is cut into several runs. */
const RUN_LETTERS = 100_000;

/** One stretch of text in one formatting. */
export const Run = z.object({
  text: z.string().max(RUN_LETTERS),
  b: z.boolean().optional(),
  i: z.boolean().optional(),
  u: z.boolean().optional(),
  /**
   * The DM's own link: a card id, "note:" and a note id, or '' for words that never link.
   * Without it, names may still link by themselves.
   */
  link: z.string().max(80).optional(),
  size: z.enum(['s', 'l', 'xl']).optional(),
  color: Colour.optional(),
});
export type Run = z.infer<typeof Run>;

const TEXT_BLOCK_KINDS = ['p', 'h1', 'h2', 'h3', 'bullet', 'number', 'read', 'side'] as const;
export type TextKind = (typeof TEXT_BLOCK_KINDS)[number];
const Side = z.enum(['left', 'right']);

/** What every notes text is made of. */
export const Block = z.discriminatedUnion('kind', [
  z.object({ kind: z.enum(TEXT_BLOCK_KINDS), runs: z.array(Run).max(2000) }),
  z.object({
    kind: z.literal('table'),
    rows: z.array(z.array(z.array(Run).max(500)).max(60)).max(1000),
  }),
  z.object({
    kind: z.literal('pic'),
    card: z.string().max(80).optional(),
    /** A path under the campaign's `assets`. */
    file: z.string().max(300).optional(),
    side: Side,
  }),
  z.object({
    kind: z.literal('stat'),
    card: z.string().min(1).max(80),
    layout: z.enum(['full', 'beside', 'fold']),
    side: Side,
  }),
]);
export type Block = z.infer<typeof Block>;

export const Blocks = z.array(Block).max(20_000);

export function isHeading(block: Block): boolean {
  return block.kind === 'h1' || block.kind === 'h2' || block.kind === 'h3';
}

/** The run lists that can hold links; each table cell is one of its own. */
export function blockRuns(block: Block): Run[][] {
  switch (block.kind) {
    case 'pic':
    case 'stat':
      return [];
    case 'table':
      return block.rows.flat();
    default:
      return [block.runs];
  }
}

export const MOST_DEPTH = 5;

/** How far in a list item stands: by the tabs it begins with. Others in it are gaps between words. */
export function listDepth(runs: readonly Run[]): number {
  const [, tabs = ''] = /^(\t+)[^\t]*$/.exec(runsText(runs)) ?? [];
  return tabs.length <= MOST_DEPTH ? tabs.length : 0;
}

export function runsText(runs: readonly Run[]): string {
  return runs.map((run) => run.text).join('');
}

/** These runs in pieces that can be saved, however long a text of theirs is. */
export function cutRuns(runs: readonly Run[]): Run[] {
  return runs.flatMap((run) => {
    if (run.text.length <= RUN_LETTERS) return [run];
    const pieces: Run[] = [];
    for (let from = 0; from < run.text.length; ) {
      let to = from + RUN_LETTERS;
      // Half a letter outside the usual alphabets is none.
      if (/[\uD800-\uDBFF]/.test(run.text.charAt(to - 1))) to--;
      pieces.push({ ...run, text: run.text.slice(from, to) });
      from = to;
    }
    return pieces;
  });
}
