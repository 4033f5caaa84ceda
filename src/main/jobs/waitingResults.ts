import path from 'node:path';
import { JsonFile } from '@main/basics/jsonFile';
import { version } from '@main/basics/thisProgram';
import { ANSWER_FORMS } from '@shared/ai/answerForms';
import { JobView } from '@shared/jobs/job';
import { z } from 'zod';

const Results = z.object({
  /** Another Corvane may expect results of another form. */
  version: z.string().default(''),
  results: z
    .array(
      z.object({ view: JobView, folder: z.string().nullable(), result: z.unknown().optional() }),
    )
    .default([]),
});

/** `results.json`: what waits to be taken also after the program has ended. */
export type WaitingResults = JsonFile<typeof Results>;

export const openWaitingResults = (userData: string): WaitingResults =>
  new JsonFile(path.join(userData, 'results.json'), Results);

/**
 * What waited and can still be shown. Of another Corvane's results, those that an AI service was paid for
 * stay when they have the form that this one expects; the others can be had again for nothing.
 */
export function stillGood({ version: from, results }: WaitingResults['value']) {
  if (from === version) return results;
  const forms: Record<string, z.ZodType | undefined> = ANSWER_FORMS;
  return results.flatMap((waiting) => {
    if (waiting.view.state === 'failed') return waiting;
    const read = forms[waiting.view.kind]?.safeParse(waiting.result);
    return read?.success ? { ...waiting, result: read.data } : [];
  });
}
