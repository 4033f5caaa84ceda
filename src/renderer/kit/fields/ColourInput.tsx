import { useEffect } from 'react';
import { useChosen } from './useChosen';

interface ColourInputProps {
  id?: string;
  /** "#rrggbb" */
  value: string;
  onCommit: (colour: string) => unknown;
  /** Its name for a screen reader, when no label stands beside it. */
  label?: string;
  disabled?: boolean;
  autoFocus?: boolean;
}

/** A colour that is chosen in the system's own window and stored when that is closed. */
export function ColourInput({ id, value, onCommit, label, disabled, autoFocus }: ColourInputProps) {
  const input = useChosen((colour) => {
    if (colour.toLowerCase() !== value.toLowerCase()) onCommit(colour);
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
      title={label}
      disabled={disabled}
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
