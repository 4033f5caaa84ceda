import { stopJob } from '@renderer/store/jobs';
import type { JobView } from '@shared/jobs/job';
import { Progress } from './Progress';

/** How far a job is, with what it is at, how long it still takes, and a way to stop it. */
export function JobProgress({ job }: { job: JobView }) {
  return (
    <Progress
      part={job.part ?? undefined}
      left={[job.text, job.leftMs !== null && leftText(job.leftMs)].filter(Boolean).join(' · ')}
      onStop={job.isStopping ? undefined : () => stopJob(job.id)}
    >
      {job.title}
    </Progress>
  );
}

/** "about 3 minutes left" */
export function leftText(ms: number): string {
  const minutes = Math.round(ms / 60_000);
  if (ms < 10_000) return 'a few seconds left';
  if (ms < 50_000) return `about ${Math.round(ms / 10_000) * 10} seconds left`;
  if (minutes <= 1) return 'about a minute left';
  return minutes < 90
    ? `about ${minutes} minutes left`
    : `about ${Math.round(minutes / 60)} hours left`;
}
