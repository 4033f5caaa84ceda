import { Button, Segments, useMenu, WindowTools } from '@renderer/kit';
import { say } from '@renderer/store/useWindow';
import { useCallback, useRef } from 'react';
import type { DeskWindowProps } from '../deskKind';
import { RunningFace } from './RunningFace';
import { TimerIcon } from './TimerIcon';
import {
  MINUTE,
  TIMER_FACES,
  TIMER_SOUNDS,
  type TimerFace,
  type TimerMode,
  type TimerSound,
} from './timerRun';
import { playTimerSound } from './timerSound';
import { useTimer } from './useTimer';

interface TimerFields {
  mode: TimerMode;
  face: TimerFace;
  sound: TimerSound;
  setMs: number;
}
type TimerProps = DeskWindowProps<TimerFields>;

const TIME_IS_UP = 'Time is up';

/** A stopwatch, or a countdown that rings. */
export function TimerWindow({ fields, update, windowId }: TimerProps) {
  const { mode, face, sound, setMs } = fields;
  const limit = mode === 'countdown' ? setMs : null;
  const whole = useRef<HTMLDivElement>(null);
  const ring = useCallback(() => {
    playTimerSound(sound);
    if (!whole.current) say(TIME_IS_UP); // it is out of sight
  }, [sound]);
  const timer = useTimer(windowId, limit, ring);
  const { run, isRunning, isUp } = timer;

  const changeMode = (mode: TimerMode) => {
    timer.reset();
    update({ mode });
  };
  const setMinutes = (minutes: number) => {
    timer.reset();
    update({ setMs: minutes * MINUTE });
  };
  return (
    <div ref={whole} className="timer">
      <WindowTools>
        <Segments
          className="mini"
          label="Stopwatch or countdown"
          value={mode}
          choices={MODES}
          onChange={changeMode}
        />
        <TimerSettings fields={fields} update={update} />
      </WindowTools>
      <RunningFace face={face} run={run} limit={limit} />
      <p className="timer-up" role="status">
        {isUp && TIME_IS_UP}
      </p>
      {limit !== null && (
        <div className="timer-row">
          {[1, 5, 10, 30].map((minutes) => (
            <Button
              key={minutes}
              pressed={setMs === minutes * MINUTE}
              onClick={() => setMinutes(minutes)}
            >
              {minutes} min
            </Button>
          ))}
          <Button title="One more minute" onClick={() => update({ setMs: setMs + MINUTE })}>
            +1 min
          </Button>
        </div>
      )}
      <div className="timer-row">
        <Button look="main" onClick={timer.toggle}>
          {isRunning ? 'Pause' : run.base > 0 && !isUp ? 'Resume' : 'Start'}
        </Button>
        <Button onClick={timer.reset}>Reset</Button>
      </div>
    </div>
  );
}

const MODES = (['stopwatch', 'countdown'] as const).map((value) => {
  const word = value === 'stopwatch' ? 'Stopwatch' : 'Countdown';
  return {
    value,
    title: word,
    label: (
      <>
        <TimerIcon kind={value} />
        <span className="timer-word">{word}</span>
      </>
    ),
  };
});

function TimerSettings({ fields: { face, sound }, update }: Pick<TimerProps, 'fields' | 'update'>) {
  const { button, menu } = useMenu('Settings', () => [
    ...TIMER_FACES.map(({ value, label }) => ({
      label,
      checked: value === face,
      onClick: () => update({ face: value }),
    })),
    'separator',
    ...TIMER_SOUNDS.map(({ value, label }) => ({
      label,
      checked: value === sound,
      onClick: () => update({ sound: value }),
    })),
    'separator',
    { label: 'Play sound', onClick: () => playTimerSound(sound === 'off' ? 'chime' : sound) },
  ]);
  return (
    <>
      <Button look="bar" aria-label="Settings" title="Face and sound" {...button}>
        <TimerIcon kind="gear" />
        <span className="timer-word">Settings</span> ▾
      </Button>
      {menu}
    </>
  );
}
