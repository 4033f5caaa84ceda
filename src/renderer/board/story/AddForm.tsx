import { Button } from '@renderer/kit';
import { type FormEvent, useState } from 'react';

interface AddFormProps {
  label: string;
  placeholder: string;
  /** Answers `undefined` when it failed: the typed name then stays. */
  onAdd: (name: string) => Promise<unknown>;
  /** With it the form has the focus, and a Cancel button. */
  onCancel?: () => void;
}

/** A field for the name of a new thing. */
export function AddForm({ label, placeholder, onAdd, onCancel }: AddFormProps) {
  const [name, setName] = useState('');
  const [isAdding, setAdding] = useState(false);
  const add = async (event: FormEvent) => {
    event.preventDefault();
    if (!name.trim() || isAdding) return;
    setAdding(true); // a second Enter would add it twice
    const added = await onAdd(name.trim());
    setAdding(false);
    if (added !== undefined) setName('');
  };
  return (
    <form className="story-add" onSubmit={add}>
      <input
        className="input"
        aria-label={label}
        placeholder={placeholder}
        maxLength={200}
        autoFocus={onCancel !== undefined}
        value={name}
        onChange={(event) => setName(event.target.value)}
        onKeyDown={(event) => event.key === 'Escape' && onCancel?.()}
      />
      <Button submit disabled={!name.trim() || isAdding}>
        Add
      </Button>
      {onCancel && <Button onClick={onCancel}>Cancel</Button>}
    </form>
  );
}
