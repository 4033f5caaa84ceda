import { type FormEvent, useRef, useState } from 'react';
import { Button } from '../buttons/Button';
import { useOnce } from '../useOnce';

interface AddFormProps {
  label: string;
  placeholder?: string;
  /** Answers `undefined` when it failed: the typed name then stays. */
  onAdd: (name: string) => Promise<unknown>;
  /** For a form that was opened to add something: it takes the focus, and Esc closes it too. */
  onCancel?: () => void;
  /** How "Add" looks; `bar` for a form in a bar. */
  look?: 'plain' | 'main' | 'bar';
}

/** A field for the name of a new thing, and the button that adds it. */
export function AddForm({
  label,
  placeholder = label,
  onAdd,
  onCancel,
  look = 'plain',
}: AddFormProps) {
  const [name, setName] = useState('');
  const form = useRef<HTMLFormElement>(null);
  const [add, isAdding] = useOnce(async () => {
    if (!name.trim()) return;
    const added = await onAdd(name.trim());
    // The next name may be typed already.
    if (added !== undefined) setName((now) => (now === name ? '' : now));
    // The new entry has pushed the field down, maybe out of view.
    requestAnimationFrame(() => {
      if (form.current?.contains(document.activeElement)) {
        form.current.scrollIntoView({ block: 'nearest' });
      }
    });
  });
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    void add();
  };
  return (
    <form ref={form} className="add-form" onSubmit={onSubmit}>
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
      <Button look={look} submit disabled={!name.trim() || isAdding}>
        Add
      </Button>
      {onCancel && (
        <Button look={look === 'bar' ? 'bar' : 'plain'} onClick={onCancel}>
          Cancel
        </Button>
      )}
    </form>
  );
}
