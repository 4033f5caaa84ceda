import { Button } from '@renderer/kit';
import { type FormEvent, useState } from 'react';

interface AddByNameProps {
  /** What the button says. */
  children: string;
  label: string;
  /** Answers `undefined` when it failed: the typed name then stays. */
  onAdd: (name: string) => Promise<unknown>;
}

/** A button that turns into a field for the name of the new thing. */
export function AddByName({ children, label, onAdd }: AddByNameProps) {
  const [name, setName] = useState<string | null>(null);
  const close = () => setName(null);
  if (name === null) return <Button onClick={() => setName('')}>{children}</Button>;

  const add = async (event: FormEvent) => {
    event.preventDefault();
    if ((await onAdd(name.trim())) !== undefined) close();
  };
  return (
    <form className="add-by-name" onSubmit={add}>
      <input
        className="input"
        aria-label={label}
        placeholder={label}
        maxLength={200}
        autoFocus
        value={name}
        onChange={(event) => setName(event.target.value)}
        onKeyDown={(event) => event.key === 'Escape' && close()}
      />
      <Button look="main" submit disabled={!name.trim()}>
        Add
      </Button>
      <Button onClick={close}>Cancel</Button>
    </form>
  );
}
