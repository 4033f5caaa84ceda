import type { JobView } from '@shared/jobs/job';
import type { JobKind, JobResult } from '@shared/jobs/kinds';
import { useEffect, useState } from 'react';
import { create } from 'zustand';
import { callChannel, type Input } from './callChannel';
import { keepIfEqual } from './keepIfEqual';
import { query, say } from './useWindow';

/** The jobs that run, and those whose result waits: the same in every window. */
export const useJobs = create<JobView[]>(() => []);

/** Keeps the list up to date. Every window calls this once; the answer ends it. */
export function followJobs(): () => void {
  const show = (jobs: JobView[]) => useJobs.setState((shown) => keepIfEqual(shown, jobs), true);
  void callChannel('jobs:list').then(show);
  return window.corvane.onJobs(show);
}

/**
 * Starts a job and answers its result once that is there: `null` for one without a result. After a
 * failure, whose sentence has been shown, and when it was stopped, it answers `undefined`. If this
 * window is gone by then, the result waits for the next one that asks.
 *
 *     const zip = await runJob('campaign:zip');
 *     if (zip) say(`Saved among the exports: ${zip}`);
 */
export async function runJob<Kind extends JobKind>(
  kind: Kind,
  ...input: Input<Kind>
): Promise<JobResult<Kind> | null | undefined> {
  const started = await query(kind, ...input);
  const ended = started && (await endOf(started.jobId));
  if (!ended) return undefined;
  const result = await takeResult<Kind>(ended.id);
  if (ended.state === 'done') return result;
  say(ended.text, true);
}

/**
 * The job of this kind that runs or whose result waits, for a screen that shows it wherever it was
 * started. `key` is the one that its handler gives it.
 */
export function useJob(kind: JobKind, key?: string): JobView | undefined {
  return useJobs((jobs) =>
    jobs.findLast((job) => job.kind === kind && (key === undefined || job.key === key)),
  );
}

/**
 * The result that waits, for a screen that shows it until the game master has decided: then
 * `takeResult` puts it away. `undefined` until there is one. While the same is done anew, it stays.
 */
export function useJobResult<Kind extends JobKind>(
  kind: Kind,
  key?: string,
): JobResult<Kind> | undefined {
  const id = useJobs((jobs) => waitingJob(jobs, kind, key))?.id;
  const [known, setKnown] = useState<{ id: string; key?: string; result: unknown }>();
  useEffect(() => {
    if (!id) return setKnown(undefined);
    let isShown = true;
    void callChannel('jobs:result', { id }).then((answer) => {
      if (isShown && answer) setKnown({ id, key, result: answer.result });
    });
    return () => {
      isShown = false;
    };
  }, [id, key]);
  // The one before is shown until the next has come over.
  return id && known?.key === key ? (known?.result as JobResult<Kind>) : undefined;
}

/** The finished job of this kind whose result waits. */
export const waitingJob = (jobs: readonly JobView[], kind: JobKind, key?: string) =>
  jobs.findLast(
    (job) => job.kind === kind && job.state === 'done' && (key === undefined || job.key === key),
  );

/** Takes a result out of the list of jobs; a failure is put away. `null`: there is none, or no more. */
export async function takeResult<Kind extends JobKind>(
  id: string,
): Promise<JobResult<Kind> | null> {
  const taken = await query('jobs:take', { id });
  return (taken?.result ?? null) as JobResult<Kind> | null;
}

export const stopJob = (id: string): void => void query('jobs:stop', { id });

/** The job once it runs no more; `undefined` when it was stopped. */
async function endOf(id: string): Promise<JobView | undefined> {
  await hearOf(id);
  return new Promise((resolve) => {
    const look = (jobs: JobView[]) => {
      const job = jobs.find((job) => job.id === id);
      if (job?.state === 'running') return;
      end();
      resolve(job);
    };
    const end = useJobs.subscribe(look);
    look(useJobs.getState());
  });
}

/** On a web site the answer to a request can overtake what is told of the job that it started. */
async function hearOf(id: string): Promise<void> {
  const isListed = () => useJobs.getState().some((job) => job.id === id);
  if (isListed()) return;
  const jobs = await callChannel('jobs:list');
  if (!isListed()) useJobs.setState(jobs, true);
}
