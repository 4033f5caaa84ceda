import { type AiQuestion, Question } from '@shared/ai/question';
import type { JobResult } from '@shared/jobs/kinds';
import { z } from 'zod';

/** In pixels; null when it can't be told. */
const Side = z.number().nullable();

/** A picture that was made and waits until it is kept or thrown away; `pendingId` is its file's name. */
const PendingPicture = z.object({
  pendingId: z.string(),
  url: z.string(),
  width: Side,
  height: Side,
});
export type PendingPicture = z.infer<typeof PendingPicture>;

/** How large a battle map is, in squares of 5 feet. */
const MapSquares = z.object({ cols: z.number(), rows: z.number() });
export type MapSquares = z.infer<typeof MapSquares>;

/** What an AI service drew. */
const DrawnPicture = PendingPicture.extend({
  /** Who it was: "OpenAI images · gpt-image-1". */
  source: z.string(),
  /** The words that it was drawn to. */
  prompt: z.string(),
  /** Of a battle map. */
  squares: MapSquares.optional(),
});
export type DrawnPicture = z.infer<typeof DrawnPicture>;

/** Declares a request that has an AI service draw, or change what it drew. */
export const drawing = <In extends z.ZodType>(input: In): Question<In, DrawnPicture> =>
  new Question(input, DrawnPicture, 'picture');

/** The names of all such requests. */
export type PictureQuestion = {
  [Kind in AiQuestion]: JobResult<Kind> extends DrawnPicture ? Kind : never;
}[AiQuestion];
