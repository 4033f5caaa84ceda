import { onCampaignReset } from '@renderer/store/campaignReset';
import { type FormEvent, useEffect, useRef, useState } from 'react';
import { Button } from '../buttons/Button';

/** Names that were typed and not added, by the label of their field: they stand there again. */
const unfinished = new Map<string, string>();
onCampaignReset(() => unfinished.clear());

interface AddFormProps {
  label: string;
  placeholder?: string;
  /** The id of what the new thing belongs to: a name typed for it waits while another one is looked at. */
  of?: string;
  /** Answers `undefined` when it failed: the typed name then stays. */
  onAdd: (name: string) => Promise<unknown>;
  /**
   * For a form that was opened to add something: it takes the focus, and Esc closes it too. It stays
   * open after Enter, for who is typing the next name already.
   */
  onCancel?: () => void;
  /** How "Add" looks; `bar` for a form in a bar. */
  look?: 'plain' | 'main' | 'bar';
}

/** A field for the name of a new thing, and the button that adds it. */
export function AddForm({
  label,
  placeholder = label,
  of,
  onAdd,
  onCancel,
  look = 'plain',
}: AddFormProps) {
  const key = of ? `${label} ${of}` : label;
  const [atFirst] = useState(() => ((onCancel || of) && unfinished.get(key)) || '');
  const [name, setName] = useState(atFirst);
  const latestName = useRef(name);
  latestName.current = name;
  useEffect(() => {
    if (of) return () => void unfinished.set(key, latestName.current);
  }, [of, key]);
  const [hasAdded, setHasAdded] = useState(false);
  const form = useRef<HTMLFormElement>(null);
  /** One name after the other, in the order in which they were typed. */
  const adding = useRef<Promise<void>>(Promise.resolve());

  const add = async (added: string) => {
    if ((await onAdd(added)) !== undefined) setHasAdded(true);
    else setName((next) => [added, next].filter(Boolean).join(' ')); // the next one is typed already
    // The new entry has pushed the field down, maybe out of view.
    requestAnimationFrame(() => {
      if (form.current?.contains(document.activeElement)) {
        form.current.scrollIntoView({ block: 'nearest' });
      }
    });
  };
  const leave = (left: string) => {
    unfinished.set(key, left);
    onCancel?.();
  };
  const onSubmit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    if (!name.trim()) return;
    adding.current = adding.current.then(() => add(name.trim()));
    setName('');
    unfinished.delete(key);
    event.currentTarget.querySelector('input')!.focus();
  };
  return (
    <form ref={form} className="add-form" onSubmit={onSubmit}>
      <input
        className="input"
        aria-label={label}
        placeholder={placeholder}
        maxLength={200}
        autoFocus={onCancel !== undefined}
        // Ctrl+Z here takes back what was just added.
        data-untyped={(hasAdded && !name) || undefined}
        value={name}
        onFocus={(event) => name === atFirst && event.currentTarget.select()}
        onChange={(event) => setName(event.target.value)}
        onKeyDown={(event) => {
          if (event.key !== 'Escape' || !onCancel) return;
          event.preventDefault(); // a dialog around it stays
          leave(name);
        }}
      />
      <Button look={look} submit disabled={!name.trim()}>
        Add
      </Button>
      {onCancel && (
        <Button look={look === 'bar' ? 'bar' : 'plain'} onClick={() => leave('')}>
          {hasAdded ? 'Done' : 'Cancel'}
        </Button>
      )}
    </form>
  );
}
