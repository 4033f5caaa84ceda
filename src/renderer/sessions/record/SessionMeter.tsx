import { useWindow } from '@renderer/store/useWindow';
import { elapsedText } from '@shared/sessions/logTexts';
import type { SessionLogView } from '@shared/sessions/sessionLog';
import { type CSSProperties, useEffect, useState } from 'react';

interface SessionMeterProps {
  log: Pick<SessionLogView, 'running' | 'scenes'>;
  /** Those of another prep sheet, in place of the one that is played. */
  scenes?: SessionLogView['scenes'];
}

/** Which log is recording and for how long, and how many of the prepared scenes are played. */
export function SessionMeter({ log, scenes = log.scenes }: SessionMeterProps) {
  const { running } = log;
  const isRecording = running !== null && !running.paused;
  return (
    <div className="recording" data-recording={isRecording || undefined}>
      <span>
        {running && <i className={running.paused ? 'rec-dot is-paused' : 'rec-dot'} />}
        {!running && 'Not recording'}
        {running?.paused && `Paused: Session ${running.number}`}
        {isRecording && (
          <>
            Recording Session {running.number} · <Elapsed since={running.playingSince} />
          </>
        )}
        {scenes && (
          <b>
            {scenes.played} of {scenes.all} scenes played
          </b>
        )}
      </span>
      {scenes && (
        <div
          className="progress"
          style={{ '--v': `${(scenes.played / scenes.all) * 100}%` } as CSSProperties}
          role="progressbar"
          aria-label="Scenes played"
          aria-valuemin={0}
          aria-valuemax={scenes.all}
          aria-valuenow={scenes.played}
        />
      )}
    </div>
  );
}

function Elapsed({ since }: { since: string }) {
  return elapsedText(useNow() - Date.parse(since));
}

/** How many minutes the open log has been played, as everywhere; null while none is open. */
export function usePlayedMin(): number | null {
  const now = useNow();
  const since = useWindow((s) => s.info?.recording?.playingSince);
  return since ? Math.max(0, Math.round((now - Date.parse(since)) / 60_000)) : null;
}

/** The wall time in milliseconds, renewed every half minute, and when its screen is shown again. */
function useNow(): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const renew = () => setNow(Date.now());
    renew();
    const timer = setInterval(renew, 30_000);
    return () => clearInterval(timer);
  }, []);
  return now;
}
