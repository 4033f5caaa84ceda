import { Id } from '@shared/basics/schemas';
import type { PaperSize } from '@shared/shell/paper';
import { PAPER } from '@shared/shell/paper';
import type { EntityType } from '@shared/store/cardTypes';
import { z } from 'zod';

/** What cards can be printed as. */
const PRINT_KINDS = ['letters', 'sheets', 'board'] as const;
export type PrintKind = (typeof PRINT_KINDS)[number];

/** The cards that make sense as such a page. */
export const PRINTED_TYPES: Record<PrintKind, readonly EntityType[]> = {
  letters: ['HANDOUT', 'CLUE'],
  sheets: ['NPC', 'PC', 'MONSTER'],
  board: ['QUEST', 'HANDOUT', 'CLUE'],
};

export const PaperChoice = z.enum(Object.keys(PAPER) as [PaperSize, ...PaperSize[]]);

export const PAPER_LABELS: Record<PaperSize, string> = { A4: 'A4', Letter: 'US Letter' };

/** What the pages show, however they are saved. */
export const PagesWish = z.object({
  kind: z.enum(PRINT_KINDS),
  entityIds: z.array(Id).min(1).max(200),
  size: PaperChoice,
  /** Sheets: only what the party knows. */
  playerSafe: z.boolean().default(false),
  /** Sheets for the game master: with the notes. */
  includeNotes: z.boolean().default(true),
  hand: z.enum(['handwritten', 'printed']).default('handwritten'),
  /** Letters: with a wax seal. */
  seal: z.boolean().default(true),
  /** Of the notice board, and of the file. */
  title: z.string().trim().max(200).default(''),
});
export type PagesWish = z.infer<typeof PagesWish>;

export const PAGE_FORMATS = ['pdf', 'jpg'] as const;
export type PageFormat = (typeof PAGE_FORMATS)[number];
