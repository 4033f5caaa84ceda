import { useState } from 'react';
import { Button } from '../buttons/Button';
import { AddForm } from './AddForm';

interface AddByNameProps {
  /** What the button says. */
  children: string;
  label: string;
  /** Answers `undefined` when it failed: the typed name then stays. */
  onAdd: (name: string) => Promise<unknown>;
  /** It stands in a bar. */
  inBar?: boolean;
}

/** A button that turns into a field for the names of new things, one after the other. */
export function AddByName({ children, label, onAdd, inBar = false }: AddByNameProps) {
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  if (!isOpen) {
    return (
      <Button look={inBar ? 'bar' : 'plain'} onClick={() => setOpen(true)}>
        {children}
      </Button>
    );
  }
  return <AddForm look={inBar ? 'bar' : 'main'} label={label} onAdd={onAdd} onCancel={close} />;
}
