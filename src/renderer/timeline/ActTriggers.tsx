import { Button } from '@renderer/kit';
import { act as send } from '@renderer/store/useWindow';
import type { ActView, TimelineView, TriggerView } from '@shared/timeline/view';
import { momentText } from '@shared/timeline/words';
import { useState } from 'react';
import { effectText } from './actWords';
import { TriggerEditor } from './TriggerEditor';

interface ActTriggersProps {
  view: TimelineView;
  act: ActView;
}

/** What the end of an act sets off. */
export function ActTriggers({ view, act }: ActTriggersProps) {
  const [isAdding, setAdding] = useState(false);
  const triggers = view.triggers.filter(({ sourceActId }) => sourceActId === act.id);
  return (
    <>
      <h3 className="section">Triggers from this act</h3>
      {triggers.length === 0 && (
        <p className="hint">
          A trigger reacts to how this act ends: it can move another storyline’s act, force its
          outcome, or change its status.
        </p>
      )}
      {triggers.map((trigger) => (
        <TriggerLine key={trigger.id} view={view} act={act} trigger={trigger} />
      ))}
      {isAdding ? (
        <TriggerEditor view={view} act={act} onDone={() => setAdding(false)} />
      ) : (
        <div className="btn-row">
          <Button disabled={act.outcomes.length === 0} onClick={() => setAdding(true)}>
            Add trigger
          </Button>
        </div>
      )}
    </>
  );
}

function TriggerLine({ view, act, trigger }: ActTriggersProps & { trigger: TriggerView }) {
  const [isEditing, setEditing] = useState(false);
  const { id, label, outcomeId, targetStorylineId, effect, firedAtMin, note } = trigger;
  if (isEditing) {
    return (
      <TriggerEditor view={view} act={act} trigger={trigger} onDone={() => setEditing(false)} />
    );
  }
  const outcome = act.outcomes.find((outcome) => outcome.id === outcomeId);
  const target = view.storylines.find(({ storylineId }) => storylineId === targetStorylineId);
  const remove = () => void send('trigger:setStatus', { id, status: 'defunct' });
  return (
    <div className="trigger-line">
      <b className={firedAtMin === null ? 'trigger-label' : 'trigger-label is-fired'}>{label}</b>
      <p>
        When this act ends “{outcome?.label ?? '?'}”: in {target?.title ?? '?'},{' '}
        {effectText(view, effect)}.
        {firedAtMin !== null && <em> Fired {momentText(firedAtMin)}.</em>}
        {note && ` ${note}`}
      </p>
      <div className="btn-row">
        <Button onClick={() => setEditing(true)}>Edit</Button>
        <Button look="danger" onClick={remove}>
          Remove
        </Button>
      </div>
    </div>
  );
}
