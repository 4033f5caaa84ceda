import { useEffect, useState } from 'react';
import { HourglassFace } from './HourglassFace';
import { elapsedOf, MINUTE, type TimerFace, type TimerRun, timerFigures } from './timerRun';
import { WatchFace } from './WatchFace';

/** How often the figures of a face change: only then is it drawn, and nothing else of the window. */
const BEAT: Record<TimerFace, number> = { watch: 1000, digital: 100, glass: 1000 };

interface RunningFaceProps {
  face: TimerFace;
  run: TimerRun;
  /** The length of a countdown. */
  limit: number | null;
}

export function RunningFace({ face, run, limit }: RunningFaceProps) {
  const elapsed = useElapsed(run, BEAT[face]);
  const ms = limit === null ? elapsed : Math.max(0, limit - elapsed);
  const left = limit === null ? 1 - (ms % MINUTE) / MINUTE : ms / limit;
  const { clock, tenth, spoken } = timerFigures(ms);
  return (
    <div className="timer-face" role="timer" aria-label={spoken}>
      {face === 'watch' && <WatchFace ms={ms} />}
      {face === 'digital' && (
        <span className="timer-digits" aria-hidden>
          {clock}
          <small>.{tenth}</small>
        </span>
      )}
      {face === 'glass' && <HourglassFace ms={ms} left={left} isFalling={run.startedAt !== null} />}
    </div>
  );
}

/** The elapsed time, new with every beat. */
function useElapsed(run: TimerRun, beat: number): number {
  const [now, setNow] = useState(0);
  useEffect(() => {
    if (run.startedAt === null) return;
    let next: ReturnType<typeof setTimeout>;
    const tick = () => {
      const now = Date.now();
      setNow(now);
      next = setTimeout(tick, beat - (elapsedOf(run, now) % beat));
    };
    tick();
    return () => clearTimeout(next);
  }, [run, beat]);
  return elapsedOf(run, now);
}
