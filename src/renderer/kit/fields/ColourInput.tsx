import { useEffect, useRef } from 'react';

interface ColourInputProps {
  id?: string;
  /** "#rrggbb" */
  value: string;
  onCommit: (colour: string) => unknown;
  /** Its name for a screen reader, when no label stands beside it. */
  label?: string;
  disabled?: boolean;
}

/** A colour that is chosen in the system's own window and stored when that is closed. */
export function ColourInput({ id, value, onCommit, label, disabled }: ColourInputProps) {
  const input = useRef<HTMLInputElement>(null);
  const latest = useRef({ value, onCommit });
  latest.current = { value, onCommit };

  useEffect(() => {
    input.current!.value = value;
  }, [value]);

  // React's onChange speaks while the colour is still being chosen; the browser's own, at the end.
  useEffect(() => {
    const element = input.current!;
    const onChange = () => {
      const { value, onCommit } = latest.current;
      if (element.value.toLowerCase() !== value.toLowerCase()) onCommit(element.value);
    };
    element.addEventListener('change', onChange);
    return () => element.removeEventListener('change', onChange);
  }, []);

  return (
    <input
      ref={input}
      id={id}
      type="color"
      className="swatch"
      aria-label={label}
      title={label}
      disabled={disabled}
      defaultValue={value}
    />
  );
}
