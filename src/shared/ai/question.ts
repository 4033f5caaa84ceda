import { Channel } from '@shared/basics/contract';
import type { Started } from '@shared/jobs/job';
import type { requests } from '@shared/requests';
import { z } from 'zod';
import type { AskedSize } from './costs';

/** What a service wrote. */
export type AiAnswer<Written = { text: string }> = Written & {
  /** Who it was: "Anthropic Claude · claude-sonnet-5-5". */
  source: string;
};

/** A request that puts a question to an AI service. It starts a job, which ends with the answer. */
export class Question<
  In extends z.ZodType = z.ZodType,
  Answer extends AiAnswer<object> = AiAnswer<object>,
> extends Channel<In, Started<Answer>> {
  constructor(
    input: In,
    /** Its form: an answer that waited while Corvane was updated is shown if it still has it. */
    readonly form: z.ZodType<Answer>,
    /** About how long the question and its answer are, for the price beside the button. */
    readonly size: AskedSize,
  ) {
    super(input);
  }
}

/**
 * Declares a question: what may be asked, what the service writes, and how many tokens both usually take.
 *
 *     'ai:letter': question(z.object({ entityId: Id, ask: Wish }), {
 *       answer: z.object({ text: z.string() }),
 *       size: { sent: 900, received: 300 },
 *     }),
 */
export function question<In extends z.ZodType, Written extends z.ZodObject>(
  input: In,
  { answer, size }: { answer: Written; size: AskedSize },
): Question<In, AiAnswer<z.output<Written>>> {
  const form = answer.extend({ source: z.string() });
  return new Question(input, form as unknown as z.ZodType<AiAnswer<z.output<Written>>>, size);
}

/** An answer that is only a text. */
export const PlainText = z.object({ text: z.string() });

/** What the game master adds to a question in their own words. */
export const Wish = z.string().max(2000);

type Requests = typeof requests;

/** The names of all questions. */
export type AiQuestion = {
  [Name in keyof Requests]: Requests[Name] extends Question<z.ZodType, infer _> ? Name : never;
}[keyof Requests];
