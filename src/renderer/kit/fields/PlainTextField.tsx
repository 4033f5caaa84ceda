import type { ReactNode } from 'react';
import { Field } from './Field';
import { useTextField } from './useTextField';

export interface TextFieldProps {
  id: string;
  label: ReactNode;
  /** A sign after the label, such as who wrote the text. */
  mark?: ReactNode;
  value: string;
  /** Called with the trimmed text when the field is left and the text has changed. */
  onCommit: (text: string) => unknown;
  multiline?: boolean;
  rows?: number;
  /** One line, which goes on below where it is too long for its field. */
  wraps?: boolean;
  placeholder?: string;
  hint?: ReactNode;
  className?: string;
  /** An emptied field gets its text back. */
  required?: boolean;
  mono?: boolean;
  maxLength?: number;
  disabled?: boolean;
  autoFocus?: boolean;
}

/** A text that is stored when the field is left. Esc puts the stored text back. */
export function PlainTextField({
  id,
  label,
  mark,
  value,
  onCommit,
  multiline = false,
  rows = 3,
  wraps = false,
  placeholder,
  hint,
  className,
  required,
  mono,
  maxLength,
  disabled,
  autoFocus,
}: TextFieldProps) {
  const { control, problem } = useTextField({
    id,
    value,
    onCommit,
    hint,
    required,
    multiline,
    maxLength,
  });
  const shared = { ...control, placeholder, disabled, autoFocus };
  const look = wraps ? 'area wraps' : multiline ? 'area' : 'input';
  return (
    <Field id={id} label={label} mark={mark} hint={hint} problem={problem} className={className}>
      {multiline || wraps ? (
        <textarea
          {...shared}
          className={mono ? `${look} mono` : look}
          rows={wraps ? 1 : rows}
          aria-multiline={multiline}
        />
      ) : (
        <input {...shared} className={mono ? `${look} mono` : look} />
      )}
    </Field>
  );
}
