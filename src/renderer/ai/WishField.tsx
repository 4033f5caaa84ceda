import { Field } from '@renderer/kit';
import { useId } from 'react';
import type { Asking } from './useAsking';

interface WishFieldProps {
  asking: Asking;
  placeholder: string;
}

/** What the game master adds to a question. It stays there when the dialog is closed. */
export function WishField({ asking: { words, type }, placeholder }: WishFieldProps) {
  const id = useId();
  return (
    <Field id={id} label="Anything the AI should know (optional)">
      <textarea
        id={id}
        className="area wraps"
        rows={2}
        maxLength={2000}
        placeholder={placeholder}
        data-nothing-lost
        value={words}
        onChange={({ target }) => type(target.value)}
      />
    </Field>
  );
}
