import { Button, Dialog, DialogFoot, Field, openDialog, useOnce } from '@renderer/kit';
import { act, query } from '@renderer/store/useWindow';
import type { ActView } from '@shared/timeline/view';
import { actName } from '@shared/timeline/words';
import { type FormEvent, useId, useState } from 'react';

/** An act has ended: asks what happened, in the game master's own words or as it was planned. */
export async function askHowItEnded(actId: string): Promise<void> {
  const timeline = await query('timeline:view');
  const act = timeline?.acts.find(({ id }) => id === actId);
  if (act) openDialog((onClose) => <HowItEnded act={act} onClose={onClose} />);
}

function HowItEnded({ act: ended, onClose }: { act: ActView; onClose: () => void }) {
  const { id: actId, number, title, outcomes } = ended;
  const id = useId();
  const [text, setText] = useState('');
  const [end, isBusy] = useOnce(async (outcome: { label: string } | { outcomeId: string }) => {
    const done =
      'label' in outcome
        ? await act('act:endAs', { actId, ...outcome })
        : await act('act:chooseOutcome', { actId, ...outcome });
    if (done !== undefined) onClose();
  });
  const label = text.trim();
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    if (label) void end({ label });
  };
  return (
    <Dialog open title={`How did ${actName(number)} end?`} kind="ask-box" onClose={onClose}>
      <form onSubmit={onSubmit}>
        <Field id={id} label={`${title}, in your own words`}>
          <input
            id={id}
            className="input"
            autoFocus
            maxLength={200}
            placeholder="They gave the ledger back"
            value={text}
            onChange={({ target }) => setText(target.value)}
          />
        </Field>
        {outcomes.length > 0 && (
          <fieldset className="field">
            <legend className="field-label">Or as planned</legend>
            <div className="btn-row">
              {outcomes.map(({ id: outcomeId, label }) => (
                <Button key={outcomeId} disabled={isBusy} onClick={() => void end({ outcomeId })}>
                  {label}
                </Button>
              ))}
            </div>
          </fieldset>
        )}
        <DialogFoot>
          <Button onClick={onClose}>Cancel</Button>
          <Button look="main" submit disabled={!label || isBusy}>
            This happened
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}
