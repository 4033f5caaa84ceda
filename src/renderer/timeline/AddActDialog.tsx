import { Dialog, NameInput, PickField, SettingsForm } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { act } from '@renderer/store/useWindow';
import { MINUTES_PER_DAY } from '@shared/calendar/clock';
import { DEFAULT_OUTCOME, newActTimes } from '@shared/timeline/acts';
import type { TimelineView } from '@shared/timeline/view';
import { useId, useState } from 'react';
import { ActTimes } from './ActTimes';

interface AddActDialogProps {
  view: TimelineView;
  storylineId: string;
  /** The day it begins on, if that is chosen already. */
  day?: number;
  onClose: () => void;
  onAdded: (actId: string) => void;
}

export function AddActDialog({ view, day, onClose, onAdded, ...first }: AddActDialogProps) {
  const id = useId();
  const [storylineId, setStorylineId] = useState(first.storylineId);
  const [title, setTitle] = useState('');
  const [chosenStartMin, setStartMin] = useState(day === undefined ? null : day * MINUTES_PER_DAY);
  const before = view.acts.filter((one) => one.storylineId === storylineId);
  const startMin = chosenStartMin ?? newActTimes(before, view.nowMin).startMin;
  /** Null while it follows the start: the act then lasts a day. */
  const [chosenEndMin, setEndMin] = useState<number | null>(null);
  const endMin = chosenEndMin ?? startMin + MINUTES_PER_DAY;
  const endsLater = endMin > startMin;

  const moveStart = (next: number) => {
    setStartMin(next);
    if (next >= endMin) setEndMin(null);
  };
  const add = async () => {
    const planned = { storylineId, title: title.trim(), startMin, endMin };
    const adding = act('act:create', planned);
    // What happens in it is written next, once this form has gone.
    const summary = () =>
      document.getElementById(`${id}-title`)
        ? null
        : document.querySelector<HTMLElement>('.act-panel textarea');
    void typeIntoNew(async () => (await adding) && summary);
    const added = await adding;
    if (added) onAdded(added);
    return added;
  };
  return (
    <Dialog open title="Add an act" onClose={onClose}>
      <SettingsForm
        canSave={title.trim() !== '' && endsLater}
        saveLabel="Add act"
        onSave={add}
        onClose={onClose}
      >
        <PickField
          id={`${id}-storyline`}
          label="Storyline"
          search="Search storylines"
          value={storylineId}
          options={view.storylines.map(({ storylineId, title }) => ({
            value: storylineId,
            label: title,
          }))}
          onChange={setStorylineId}
        />
        <NameInput id={`${id}-title`} label="Act title" value={title} onChange={setTitle} />
        <div className="times">
          <ActTimes id={`${id}-start`} label="Starts" value={startMin} onChange={moveStart} />
          <ActTimes id={`${id}-end`} label="Ends" value={endMin} onChange={setEndMin} />
        </div>
        {!endsLater && <p className="problem">The act must end after it starts.</p>}
        <p className="hint">
          The act starts with one outcome, “{DEFAULT_OUTCOME}”, which is what happens if the players
          ignore it. Add more outcomes afterwards.
        </p>
      </SettingsForm>
    </Dialog>
  );
}
