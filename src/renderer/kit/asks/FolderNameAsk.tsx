import { type FormEvent, useId, useState } from 'react';
import { Button } from '../buttons/Button';
import { Field } from '../fields/Field';
import { Dialog, DialogFoot } from '../layers/Dialog';

export interface NameAsk {
  title: string;
  label: string;
  value: string;
  onDone: (name: string) => void;
}

/** Asks for a short name, such as a folder's. */
export function FolderNameAsk({ ask, onClose }: { ask: NameAsk; onClose: () => void }) {
  const id = useId();
  const [text, setText] = useState(ask.value);
  const name = text.trim();
  const finish = (event: FormEvent) => {
    event.preventDefault();
    if (!name) return;
    ask.onDone(name);
    onClose();
  };
  return (
    <Dialog open title={ask.title} kind="ask-box" onClose={onClose}>
      <form onSubmit={finish}>
        <Field id={id} label={ask.label}>
          <input
            id={id}
            className="input"
            autoFocus
            maxLength={80}
            value={text}
            onChange={(event) => setText(event.target.value)}
          />
        </Field>
        <DialogFoot>
          <Button onClick={onClose}>Cancel</Button>
          <Button look="main" submit disabled={!name}>
            OK
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}
