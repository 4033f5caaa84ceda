import { useEffect } from 'react';
import { useChosen } from './useChosen';

interface ColourInputProps {
  id?: string;
  /** "#rrggbb" */
  value: string;
  /** When it gives a promise, `undefined` means that the request failed: the stored colour shows again. */
  onCommit: (colour: string) => unknown;
  /** Its name for a screen reader, when no label stands beside it. */
  label?: string;
  /** Its tooltip, when that says more than the name. */
  title?: string;
  autoFocus?: boolean;
}

/** A colour that is chosen in the system's own window and stored when that is closed. */
export function ColourInput({
  id,
  value,
  onCommit,
  label,
  title = label,
  autoFocus,
}: ColourInputProps) {
  const input = useChosen(async (colour) => {
    if (colour.toLowerCase() === value.toLowerCase()) return;
    const stored = onCommit(colour);
    if (stored instanceof Promise && (await stored) === undefined && input.current) {
      input.current.value = value;
    }
  });
  useEffect(() => {
    input.current!.value = value;
  }, [value, input]);

  return (
    <input
      ref={input}
      id={id}
      type="color"
      className="swatch"
      aria-label={label}
      title={title}
      autoFocus={autoFocus}
      onKeyDown={(event) => {
        // Enter stores a form from here as from any field; Space opens the system's window.
        const { form } = event.currentTarget;
        if (event.key !== 'Enter' || !form) return;
        event.preventDefault();
        form.requestSubmit();
      }}
      defaultValue={value}
    />
  );
}
