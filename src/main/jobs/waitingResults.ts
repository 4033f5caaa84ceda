import path from 'node:path';
import { JsonFile } from '@main/basics/jsonFile';
import { version } from '@main/basics/thisProgram';
import { Question } from '@shared/ai/question';
import type { Channel } from '@shared/basics/contract';
import { JobView } from '@shared/jobs/job';
import { requests } from '@shared/requests';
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
  const channels: Record<string, Channel | undefined> = requests;
  return results.flatMap((waiting) => {
    if (waiting.view.state === 'failed') return waiting;
    const asked = channels[waiting.view.kind];
    const read = asked instanceof Question ? asked.form.safeParse(waiting.result) : null;
    return read?.success ? { ...waiting, result: read.data } : [];
  });
}
