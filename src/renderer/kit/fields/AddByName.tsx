import { useState } from 'react';
import { Button } from '../buttons/Button';
import { AddForm } from './AddForm';
import { useAfterForm } from './useAfterForm';

interface AddByNameProps {
  /** What the button says. */
  children: string;
  label: string;
  /** Answers `undefined` when it failed: the typed name then stays. */
  onAdd: (name: string) => Promise<unknown>;
  /** It stands in a bar. */
  inBar?: boolean;
}

/** A button that turns into a field for the name of the new thing. */
export function AddByName({ children, label, onAdd, inBar = false }: AddByNameProps) {
  const [isOpen, setOpen] = useState(false);
  const button = useAfterForm(isOpen);
  const close = () => setOpen(false);
  if (!isOpen) {
    return (
      <Button look={inBar ? 'bar' : 'plain'} ref={button} onClick={() => setOpen(true)}>
        {children}
      </Button>
    );
  }
  const add = async (name: string) => {
    const added = await onAdd(name);
    if (added !== undefined) close();
    return added;
  };
  return <AddForm look={inBar ? 'bar' : 'main'} label={label} onAdd={add} onCancel={close} />;
}
