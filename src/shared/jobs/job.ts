import { z } from 'zod';

/** A job as windows show it: work that takes a while, or the result of one that waits. */
export const JobView = z.object({
  id: z.string(),
  /** The request that starts such a job. */
  kind: z.string(),
  /** Tells jobs of one kind apart, such as the file that is being read. */
  key: z.string().nullable(),
  /** What is being done: "Packing the campaign". */
  title: z.string(),
  state: z.enum(['running', 'done', 'failed']),
  /** What it is at now; once it has ended, what came of it. */
  text: z.string(),
  /** It was stopped, and still ends with what there is by then. */
  isStopping: z.boolean().optional(),
  /** How much is done, from 0 to 1; null while an answer of unknown length is awaited. */
  part: z.number().nullable(),
  /** How long it still takes; null while nobody knows. */
  leftMs: z.number().nullable(),
});
export type JobView = z.infer<typeof JobView>;

/** What a request answers that starts a job. The result comes later: here it is only a type. */
export interface Started<Result> {
  jobId: string;
  readonly result?: Result;
}
