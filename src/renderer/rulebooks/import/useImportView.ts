import { takeResult, useJobs } from '@renderer/store/jobs';
import { askAgain } from '@renderer/store/questions';
import { useAnswer } from '@renderer/store/useAnswer';
import { say } from '@renderer/store/useWindow';
import type { JobKind } from '@shared/jobs/kinds';
import type { ImportView } from '@shared/rulebooks/importRequests';
import { useEffect } from 'react';

/** Jobs that bring the import further. While it is closed, what came of them waits in the list of jobs. */
const STEPS: readonly string[] = [
  'homebrew:choose',
  'homebrew:readPages',
  'homebrew:read',
] satisfies JobKind[];

/** Where the import stands, as new as its jobs. */
export function useImportView(): ImportView | undefined {
  const jobs = useJobs().filter(({ kind }) => STEPS.includes(kind));
  const ended = jobs.filter(({ state }) => state !== 'running');
  const news = jobs.map(({ id, state, text }) => [id, state, text].join()).join();
  // biome-ignore lint/correctness/useExhaustiveDependencies: with every step a job says something else
  useEffect(() => void lookAgain(), [news]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each is put away once
  useEffect(() => {
    for (const { id, state, text } of ended) {
      if (state === 'failed') say(text, true);
      void takeResult(id);
    }
  }, [ended.map(({ id }) => id).join()]);
  return useAnswer('homebrew:importing');
}

/** After a request that changes no campaign. */
export const lookAgain = () => askAgain('homebrew:importing');
