import { Button, useOnce } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import type { ReactNode } from 'react';
import { endSessionLog } from './EndSessionDialog';
import { ensureSessionLog, pauseSessionLog } from './sessionLogs';

/** Starts, pauses and ends the log of the session being played; in the top bar of every screen. */
export function RecordButtons() {
  const log = useWindow((s) => s.info?.recording);
  const [start] = useOnce(() => ensureSessionLog());
  if (!log) {
    return (
      <Button
        look="bar"
        className="record"
        aria-label="Start"
        title="The session log notes what happens from now on"
        onClick={() => void start()}
      >
        <Sign>▶</Sign> <span>Start</span>
      </Button>
    );
  }
  const { number, paused } = log;
  return (
    <>
      <Button
        look="bar"
        className="record"
        aria-label="Stop"
        title="Ends the session: its recap, then its review"
        pressed
        onClick={() => void endSessionLog()}
      >
        <i className={paused ? 'rec-dot is-paused' : 'rec-dot'} />
        <Sign>■</Sign> <span>Stop</span>
      </Button>
      <Button
        look="bar"
        className="record"
        aria-label="Pause"
        title={paused ? `Resume recording Session ${number}.` : 'Pauses the session log'}
        pressed={paused}
        // It comes up where Start was: a double click there means no pause.
        onClick={({ detail }) => {
          if (detail < 2) void pauseSessionLog(!paused);
        }}
      >
        <Sign>❚❚</Sign> <span>Pause</span>
      </Button>
    </>
  );
}

const Sign = ({ children }: { children: ReactNode }) => <i aria-hidden="true">{children}</i>;
