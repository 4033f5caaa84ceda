import { Button, IconButton, JobProgress, Popover, useOnce } from '@renderer/kit';
import { takeResult, useJobs } from '@renderer/store/jobs';
import type { JobView } from '@shared/jobs/job';
import type { JobKind } from '@shared/jobs/kinds';
import { X } from 'lucide-react';
import { type CSSProperties, useEffect, useRef, useState } from 'react';
import { jobActions } from './jobActions';

/** Says wherever one goes what is running, and which results wait. Without any it isn't there. */
export function JobsButton() {
  // Of one that is done and has nothing to say nobody needs to know.
  const jobs = useJobs().filter(({ state, text }) => state !== 'done' || text);
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  const isEmpty = jobs.length === 0;
  useEffect(() => {
    if (isEmpty) setOpen(false);
  }, [isEmpty]);
  if (isEmpty) return null;

  const running = jobs.filter(({ state }) => state === 'running');
  const part = running.reduce((sum, job) => sum + (job.part ?? 0), 0) / running.length;
  const hasFailed = jobs.some(({ state }) => state === 'failed');
  /** Nobody knows how long an answer takes. */
  const isWaiting = running.length > 0 && running.every((job) => job.part === null);
  const label = isWaiting
    ? 'At work'
    : running.length > 0
      ? `${Math.floor(part * 100)}%`
      : hasFailed
        ? 'Failed'
        : 'Done';
  return (
    <>
      <button
        ref={button}
        type="button"
        className="rail-btn jobs-btn"
        aria-label={isWaiting ? label : `At work: ${label}`}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        title={jobs.map(({ title }) => title).join('\n')}
        onClick={() => setOpen(!isOpen)}
      >
        <span
          className={isWaiting ? 'spin' : hasFailed ? 'jobs-ring is-bad' : 'jobs-ring'}
          style={{ '--v': `${running.length > 0 ? part * 100 : 100}%` } as CSSProperties}
        />
        {label}
      </button>
      {isOpen && (
        <Popover
          opener={button.current!}
          onClose={() => setOpen(false)}
          label="At work"
          className="jobs-list"
        >
          <ul>
            {jobs.map((job) => (
              <li key={job.id}>
                {job.state === 'running' ? <JobProgress job={job} /> : <EndedJob job={job} />}
              </li>
            ))}
          </ul>
        </Popover>
      )}
    </>
  );
}

function EndedJob({ job }: { job: JobView }) {
  const action = jobActions[job.kind as JobKind];
  const [act] = useOnce(async () => action?.run(job));
  const putAway = (job.state === 'done' && action?.putAway) || (({ id }) => takeResult(id));
  return (
    <div className="btn-row">
      <p className="grow">
        <b>{job.title}</b>
        <span className={job.state === 'failed' ? 'problem' : 'muted'}>{job.text}</span>
      </p>
      {action && job.state === 'done' && <Button onClick={() => void act()}>{action.label}</Button>}
      <IconButton icon={X} label="Put away" onClick={() => void putAway(job)} />
    </div>
  );
}
