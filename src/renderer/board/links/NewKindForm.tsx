import { Button, ColourInput } from '@renderer/kit';
import { type FormEvent, useState } from 'react';
import { addKind, KIND_LENGTH, NEW_KIND_COLOUR } from './linkKinds';

/** Adds a kind of link to the DM's own. */
export function NewKindForm() {
  const [name, setName] = useState('');
  const [colour, setColour] = useState(NEW_KIND_COLOUR);
  const add = async (event: FormEvent) => {
    event.preventDefault();
    if (!name.trim()) return;
    const added = await addKind(name, colour);
    // The next name may be typed already.
    if (added) setName((now) => (now === name ? '' : now));
  };
  return (
    <form className="kind-form" onSubmit={add}>
      <ColourInput value={colour} onCommit={setColour} label="Colour for the new kind" />
      <input
        className="input"
        aria-label="New kind of link"
        placeholder="New kind, e.g. owes money to"
        maxLength={KIND_LENGTH}
        value={name}
        onChange={(event) => setName(event.target.value)}
      />
      <Button submit disabled={!name.trim()}>
        Add kind
      </Button>
    </form>
  );
}
