import { type FormEvent, useId, useState } from 'react';
import { Button } from '../buttons/Button';
import { Field } from '../fields/Field';
import { Dialog, DialogFoot } from '../layers/Dialog';

export interface NameAsk {
  title: string;
  label: string;
  value: string;
  /** What the confirming button says. */
  ok?: string;
  maxLength?: number;
  /** Answers `undefined` when it failed: the dialog then stays, with the name in it. */
  onDone: (name: string) => Promise<unknown>;
}

/** Asks for a short name, such as a folder's. */
export function FolderNameAsk({ ask, onClose }: { ask: NameAsk; onClose: () => void }) {
  const { title, label, value, ok = 'OK', maxLength = 80, onDone } = ask;
  const id = useId();
  const [text, setText] = useState(value);
  // While it is stored, a second Enter would store it again.
  const [isBusy, setBusy] = useState(false);
  const name = text.trim();
  const finish = async (event: FormEvent) => {
    event.preventDefault();
    if (!name || isBusy) return;
    setBusy(true);
    const done = await onDone(name);
    setBusy(false);
    if (done !== undefined) onClose();
  };
  return (
    <Dialog open title={title} kind="ask-box" onClose={onClose}>
      <form onSubmit={finish}>
        <Field id={id} label={label}>
          <input
            id={id}
            className="input"
            autoFocus
            onFocus={(event) => event.currentTarget.select()}
            maxLength={maxLength}
            value={text}
            onChange={(event) => setText(event.target.value)}
          />
        </Field>
        <DialogFoot>
          <Button onClick={onClose}>Cancel</Button>
          <Button look="main" submit disabled={!name || isBusy}>
            {ok}
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}
