import { WholeNumberInput } from '@renderer/calendar/WholeNumberInput';
import { ask, Button, Dialog, DialogFoot } from '@renderer/kit';
import { durationText, MINUTES_PER_HOUR } from '@shared/calendar/clock';
import { type FormEvent, useId, useState } from 'react';

/** Asks how long a scene took in the game; answers the minutes, or nothing for "Not now". */
export const askMoveClock = (scene: string, minutes: number): Promise<number | null> =>
  ask<number>((answer) => <MoveClockDialog scene={scene} minutes={minutes} onAnswer={answer} />);

interface MoveClockDialogProps {
  /** The name of the scene that was played. */
  scene: string;
  minutes: number;
  onAnswer: (minutes: number | null) => void;
}

function MoveClockDialog({ scene, minutes, onAnswer }: MoveClockDialogProps) {
  const [total, setTotal] = useState(minutes);
  const notNow = () => onAnswer(null);
  const move = (event: FormEvent) => {
    event.preventDefault();
    if (total > 0) onAnswer(total);
  };
  return (
    <Dialog open title="Move the clock on?" kind="ask-box" onClose={notNow}>
      <p>
        <b>{scene}</b> played. How long did it take in the game?
      </p>
      <form data-nothing-lost onSubmit={move}>
        <TimeTaken total={total} onChange={setTotal} />
        <p className="hint">Starts at the scene’s planned time from Session Prep.</p>
        <DialogFoot>
          <Button onClick={notNow}>Not now</Button>
          <Button look="main" submit autoFocus disabled={total === 0}>
            Move the clock on {durationText(total)}
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}

const MOST_MIN = 99 * MINUTES_PER_HOUR;

/** A length of campaign time between its steps. */
function TimeTaken({ total, onChange }: { total: number; onChange: (total: number) => void }) {
  const id = useId();
  const [hours, rest] = [Math.floor(total / MINUTES_PER_HOUR), total % MINUTES_PER_HOUR];
  const step = (label: string, deltaMin: number) => (
    <button
      type="button"
      onClick={() => onChange(Math.min(MOST_MIN, Math.max(0, total + deltaMin)))}
    >
      {label}
    </button>
  );
  return (
    <div className="took-big">
      {step('−1 h', -60)}
      {step('−15 min', -15)}
      <WholeNumberInput
        id={`${id}-h`}
        label="Hours"
        text={String(hours)}
        min={0}
        max={99}
        emptyMeans={0}
        onType={(typed) => onChange(typed * MINUTES_PER_HOUR + rest)}
      />
      <span>h</span>
      <WholeNumberInput
        id={`${id}-min`}
        label="Minutes"
        text={String(rest)}
        min={0}
        max={59}
        emptyMeans={0}
        onType={(typed) => onChange(hours * MINUTES_PER_HOUR + typed)}
      />
      <span>min</span>
      {step('+15 min', 15)}
      {step('+1 h', 60)}
    </div>
  );
}
