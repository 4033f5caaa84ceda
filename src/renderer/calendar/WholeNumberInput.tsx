import { useState } from 'react';

interface WholeNumberInputProps {
  id: string;
  label: string;
  /** How the value is written while nobody types in it. */
  text: string;
  min: number;
  max: number;
  placeholder?: string;
  className?: string;
  /** Called while typing, with the number held to its bounds; not for an empty field. */
  onType: (value: number) => void;
}

/** A small number field that says each change at once and keeps what is typed as it was typed. */
export function WholeNumberInput({
  id,
  label,
  text,
  min,
  max,
  placeholder,
  className = '',
  onType,
}: WholeNumberInputProps) {
  const [typed, setTyped] = useState<string | null>(null);
  return (
    <input
      id={id}
      className={`input ${className}`}
      type="number"
      inputMode="numeric"
      aria-label={label}
      min={min}
      max={max}
      placeholder={placeholder}
      value={typed ?? text}
      onFocus={(event) => event.currentTarget.select()}
      onBlur={() => setTyped(null)}
      onChange={({ target }) => {
        setTyped(target.value);
        const value = Math.trunc(target.valueAsNumber);
        if (!Number.isNaN(value)) onType(Math.min(max, Math.max(min, value)));
      }}
    />
  );
}
