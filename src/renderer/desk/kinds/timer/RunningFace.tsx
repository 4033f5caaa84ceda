import { useEffect, useState } from 'react';
import { HourglassFace } from './HourglassFace';
import { elapsedOf, MINUTE, type TimerFace, type TimerRun, timerFigures } from './timerRun';
import { WatchFace } from './WatchFace';

/**
 * The figures change once a second, and only then is a face drawn, and nothing else of the window.
 * Ten times a second would keep an eighth of a processor busy all evening, so tenths wait for a pause.
 */
const BEAT = 1000;

interface RunningFaceProps {
  face: TimerFace;
  run: TimerRun;
  /** The length of a countdown. */
  limit: number | null;
}

export function RunningFace({ face, run, limit }: RunningFaceProps) {
  const elapsed = useElapsed(run);
  const ms = limit === null ? elapsed : Math.max(0, limit - elapsed);
  const left = limit === null ? 1 - (ms % MINUTE) / MINUTE : ms / limit;
  const { clock, tenth, spoken } = timerFigures(ms);
  return (
    <div className="timer-face" role="timer" aria-label={spoken}>
      {face === 'watch' && <WatchFace ms={ms} />}
      {face === 'digital' && (
        <span className="timer-digits" aria-hidden>
          {clock}
          <small className={run.startedAt === null ? undefined : 'is-running'}>.{tenth}</small>
        </span>
      )}
      {face === 'glass' && <HourglassFace ms={ms} left={left} isFalling={run.startedAt !== null} />}
    </div>
  );
}

/** The elapsed time, new with every second. */
function useElapsed(run: TimerRun): number {
  const [now, setNow] = useState(0);
  useEffect(() => {
    if (run.startedAt === null) return;
    let next: ReturnType<typeof setTimeout>;
    const tick = () => {
      const now = Date.now();
      setNow(now);
      next = setTimeout(tick, BEAT - (elapsedOf(run, now) % BEAT));
    };
    tick();
    return () => clearTimeout(next);
  }, [run]);
  return elapsedOf(run, now);
}
