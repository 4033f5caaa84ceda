import { Button } from '@renderer/kit';
import { storeBeforeLeaving, waitForStored } from '@renderer/store/unsavedTexts';
import { act as send } from '@renderer/store/useWindow';
import type { ActView } from '@shared/timeline/view';
import { type FocusEvent, type FormEvent, useEffect, useId, useRef, useState } from 'react';
import { ActTimes } from './ActTimes';

/** When an act is planned. New times are saved when the fields are left, unless Cancel is on the way. */
export function PlannedTimes({ act }: { act: ActView }) {
  const id = useId();
  const { plannedStartMin, plannedEndMin } = act;
  const [typed, setTyped] = useState<{ startMin?: number; endMin?: number }>({});
  const startMin = typed.startMin ?? plannedStartMin;
  const endMin = typed.endMin ?? plannedEndMin;
  const isChanged = startMin !== plannedStartMin || endMin !== plannedEndMin;
  const endsLater = endMin > startMin;

  const save = () => {
    if (!isChanged || !endsLater) return;
    const saved = send('act:update', { id: act.id, patch: typed });
    waitForStored(saved);
    void saved.then((answer) => {
      if (answer !== undefined) setTyped((now) => (now === typed ? {} : now));
    });
  };
  const latestSave = useRef(save);
  latestSave.current = save;
  // Alt+← leaves the screen, and Esc the dialog, before the field notices.
  useEffect(() => () => latestSave.current(), []);
  useEffect(() => {
    if (isChanged) return storeBeforeLeaving(() => latestSave.current());
  }, [isChanged]);

  const onBlur = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (!currentTarget.contains(relatedTarget)) save();
  };
  const submit = (event: FormEvent) => {
    event.preventDefault();
    save();
  };
  return (
    <form className="planned-times" data-nothing-lost onSubmit={submit} onBlur={onBlur}>
      <div className="times">
        <ActTimes
          id={`${id}-start`}
          label="Planned start"
          value={startMin}
          onChange={(startMin) => setTyped({ ...typed, startMin })}
        />
        <ActTimes
          id={`${id}-end`}
          label="Planned end"
          value={endMin}
          onChange={(endMin) => setTyped({ ...typed, endMin })}
        />
      </div>
      {isChanged && !endsLater && <p className="problem">The end must come after the start.</p>}
      {isChanged && (
        <div className="btn-row">
          <Button look="main" submit disabled={!endsLater}>
            Save times
          </Button>
          <Button onClick={() => setTyped({})}>Cancel</Button>
        </div>
      )}
    </form>
  );
}
