import { JobProgress, Progress } from '@renderer/kit';
import { useJobs } from '@renderer/store/jobs';

/** What is being done: a job that can be stopped, or something that is over in a moment. */
export function ProgressStep({ doing }: { doing: string | { jobId: string } }) {
  const job = useJobs((jobs) =>
    typeof doing === 'string' ? undefined : jobs.find(({ id }) => id === doing.jobId),
  );
  return (
    <div className="rb-say">
      {typeof doing === 'string' ? <Progress>{doing}</Progress> : job && <JobProgress job={job} />}
    </div>
  );
}
