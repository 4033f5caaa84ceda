import { Button, Dialog, DialogFoot, Field, Select } from '@renderer/kit';
import { useBoard } from '@renderer/shell/useBoard';
import { DEFAULT_OUTCOME } from '@shared/board/timeline/acts';
import type { TimelineView } from '@shared/board/timeline/view';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { type FormEvent, useId, useState } from 'react';
import { ActTimes } from './ActTimes';

interface AddActDialogProps {
  view: TimelineView;
  storylineId: string;
  startMin: number;
  onClose: () => void;
  onAdded: (actId: string) => void;
}

export function AddActDialog({ view, onClose, onAdded, ...first }: AddActDialogProps) {
  const id = useId();
  const [storylineId, setStorylineId] = useState(first.storylineId);
  const [title, setTitle] = useState('');
  const [startMin, setStartMin] = useState(first.startMin);
  const [endMin, setEndMin] = useState(first.startMin + MINUTES_PER_DAY);
  const endsLater = endMin > startMin;

  const moveStart = (next: number) => {
    setStartMin(next);
    if (next >= endMin) setEndMin(next + MINUTES_PER_DAY);
  };
  const add = async (event: FormEvent) => {
    event.preventDefault();
    const act = { storylineId, title: title.trim(), startMin, endMin };
    const added = await useBoard.getState().act('act:create', act);
    if (!added) return;
    onClose();
    onAdded(added);
  };

  return (
    <Dialog open title="Add an act" onClose={onClose}>
      <form className="settings-form" onSubmit={add}>
        <Select
          id={`${id}-storyline`}
          label="Storyline"
          value={storylineId}
          options={view.storylines.map(({ storylineId, title }) => ({
            value: storylineId,
            label: title,
          }))}
          onChange={setStorylineId}
        />
        <Field id={`${id}-title`} label="Act title">
          <input
            id={`${id}-title`}
            className="input"
            maxLength={200}
            value={title}
            onChange={(event) => setTitle(event.target.value)}
          />
        </Field>
        <div className="times">
          <ActTimes id={`${id}-start`} label="Starts" value={startMin} onChange={moveStart} />
          <ActTimes id={`${id}-end`} label="Ends" value={endMin} onChange={setEndMin} />
        </div>
        {!endsLater && <p className="problem">The act must end after it starts.</p>}
        <p className="hint">
          The act starts with one outcome, "{DEFAULT_OUTCOME}", which is what happens if the players
          ignore it. Add more outcomes afterwards.
        </p>
        <DialogFoot>
          <Button onClick={onClose}>Cancel</Button>
          <Button look="main" submit disabled={!title.trim() || !endsLater}>
            Add act
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}
