import { type FormEvent, useId, useState } from 'react';
import { Button } from '../buttons/Button';
import { Field } from '../fields/Field';
import { Dialog, DialogFoot } from '../layers/Dialog';
import { useOnce } from '../useOnce';
import { openDialog } from './openDialog';

interface NameAsk {
  title: string;
  label: string;
  value: string;
  /** What the confirming button says. */
  ok?: string;
  maxLength?: number;
  /** Answers `undefined` when it failed: the dialog then stays, with the name in it. */
  onDone: (name: string) => Promise<unknown>;
}

/** Asks for a short name, over whatever screen there is. */
export const askName = (ask: NameAsk): void =>
  openDialog((onClose) => <AskNameDialog ask={ask} onClose={onClose} />);

function AskNameDialog({ ask, onClose }: { ask: NameAsk; onClose: () => void }) {
  const { title, label, value, ok = 'OK', maxLength = 80, onDone } = ask;
  const id = useId();
  const [text, setText] = useState(value);
  const name = text.trim();
  const [finish, isBusy] = useOnce(async () => {
    if (name && (await onDone(name)) !== undefined) onClose();
  });
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    void finish();
  };
  return (
    <Dialog open title={title} kind="ask-box" onClose={onClose}>
      <form onSubmit={onSubmit}>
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
