import { Id } from '@shared/basics/schemas';
import type { EntityView } from '@shared/cards/cards';
import { z } from 'zod';
import { PaperChoice } from './printing';

/** The words that the game master gives the book of the campaign; they stay with it. */
export const BookWords = z.object({
  title: z.string().trim().min(1).max(200),
  /** On the cover: for whom it is. */
  subtitle: z.string().trim().max(300),
  author: z.string().trim().max(200),
  introduction: z.string().max(20_000),
  /** The notes that are chapters, in their order. */
  noteIds: z.array(Id).max(50, 'at most 50 notes'),
  credits: z.string().max(5000),
  /** The card whose picture is the cover; "": the first world map. */
  cover: z.union([z.literal(''), Id]),
});
export type BookWords = z.infer<typeof BookWords>;

/** Whether a card's picture can be the cover: not while it is put aside or in History. */
export const canBeCover = ({ status, attributes }: Pick<EntityView, 'status' | 'attributes'>) =>
  (status === 'active' || status === 'resolved') && Boolean(attributes.picture);

export const BookWish = BookWords.extend({
  secrets: z.boolean(),
  pictures: z.boolean(),
  maps: z.boolean(),
  size: PaperChoice,
});
export type BookWish = z.infer<typeof BookWish>;

/** The book lying open at one of its parts. */
export interface BookSample {
  /** What can be opened, in the order of the book. */
  parts: { at: number; name: string }[];
  /** Which of them the left page shows; the right one shows the next. */
  left: number;
  /** Both pages as HTML. */
  pages: string[];
}
