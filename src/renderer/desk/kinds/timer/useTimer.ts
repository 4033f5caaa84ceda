import { useEffect, useState } from 'react';
import { AT_ZERO, elapsedOf, type TimerRun } from './timerRun';

/** Runs until `limit`, where there is one, and then calls `onUp` once. */
export function useTimer(limit: number | null, onUp: () => void) {
  const [run, setRun] = useState<TimerRun>(AT_ZERO);
  const isRunning = run.startedAt !== null;

  useEffect(() => {
    if (!isRunning || limit === null) return;
    let next: ReturnType<typeof setTimeout>;
    const look = () => {
      const left = limit - elapsedOf(run, Date.now());
      if (left <= 0) {
        setRun({ base: limit, startedAt: null });
        onUp();
      } else {
        // Not all at once: a computer that slept has lost no time, but its timeouts have.
        next = setTimeout(look, Math.min(left, 1000));
      }
    };
    look();
    return () => clearTimeout(next);
  }, [run, isRunning, limit, onUp]);

  const isUp = limit !== null && !isRunning && run.base >= limit;
  return {
    run,
    isRunning,
    isUp,
    reset: () => setRun(AT_ZERO),
    toggle: () => {
      const now = Date.now();
      if (isRunning) setRun({ base: elapsedOf(run, now), startedAt: null });
      else setRun({ base: isUp ? 0 : run.base, startedAt: now });
    },
  };
}
