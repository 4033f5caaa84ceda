import { followJobs } from '@renderer/store/jobs';
import { say } from '@renderer/store/useWindow';
import { type OpenWindow, readRoute } from '@shared/shell/windowKinds';
import { useEffect, useState } from 'react';
import { JobsButton } from './JobsButton';

/** These show the jobs on the rail or the start screen; and what the players see says nothing of them. */
const ELSEWHERE: OpenWindow['kind'][] = ['main', 'screen', 'players'];

/** Follows the jobs in every window, and shows them where there is no rail. */
export function JobsCorner() {
  useEffect(followJobs, []);
  useEffect(() => window.corvane.onSay((sentence) => say(sentence)), []);
  const [{ kind }] = useState(() => readRoute(location.hash.slice(1)));
  return ELSEWHERE.includes(kind) ? null : <JobsInCorner />;
}

export const JobsInCorner = () => (
  <div className="jobs-corner">
    <JobsButton />
  </div>
);
