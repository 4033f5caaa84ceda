import { Button, ColourInput, Dialog, DialogFoot, Field } from '@renderer/kit';
import { type FormEvent, useId, useState } from 'react';
import { addKind, KIND_LENGTH, NEW_KIND_COLOUR } from './linkKinds';

interface NewKindDialogProps {
  onAdded: (type: string) => void;
  onClose: () => void;
}

/** Makes a kind of link of the DM's own. */
export function NewKindDialog({ onAdded, onClose }: NewKindDialogProps) {
  const id = useId();
  const [name, setName] = useState('');
  const [colour, setColour] = useState(NEW_KIND_COLOUR);
  const add = async (event: FormEvent) => {
    event.preventDefault();
    if (!name.trim()) return;
    const type = await addKind(name, colour);
    if (!type) return;
    onClose();
    onAdded(type);
  };
  return (
    <Dialog open title="New kind of link" kind="ask-box" onClose={onClose}>
      <form onSubmit={add}>
        <Field
          id={id}
          label="Name and colour"
          hint="Every link of this kind gets this colour. Change it later in Board › Links."
        >
          <div className="new-kind">
            <ColourInput value={colour} onCommit={setColour} label="Colour for the new kind" />
            <input
              id={id}
              className="input"
              autoFocus
              maxLength={KIND_LENGTH}
              placeholder="e.g. owes money to"
              value={name}
              onChange={(event) => setName(event.target.value)}
            />
          </div>
        </Field>
        <DialogFoot>
          <Button onClick={onClose}>Cancel</Button>
          <Button look="main" submit disabled={!name.trim()}>
            Add
          </Button>
        </DialogFoot>
      </form>
    </Dialog>
  );
}
