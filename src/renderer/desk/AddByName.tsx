import { AddForm, Button } from '@renderer/kit';
import { useState } from 'react';

interface AddByNameProps {
  /** What the button says. */
  children: string;
  label: string;
  /** Answers `undefined` when it failed: the typed name then stays. */
  onAdd: (name: string) => Promise<unknown>;
}

/** A button that turns into a field for the name of the new thing. */
export function AddByName({ children, label, onAdd }: AddByNameProps) {
  const [isOpen, setOpen] = useState(false);
  if (!isOpen) return <Button onClick={() => setOpen(true)}>{children}</Button>;

  const add = async (name: string) => {
    const added = await onAdd(name);
    if (added !== undefined) setOpen(false);
    return added;
  };
  return <AddForm look="main" label={label} onAdd={add} onCancel={() => setOpen(false)} />;
}
