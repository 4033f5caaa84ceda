import type { KeyboardEvent, ReactNode } from 'react';
import { about, Field } from './Field';
import { useDraft } from './useDraft';

export interface TextFieldProps {
  id: string;
  label: ReactNode;
  value: string;
  /** Called with the trimmed text when the field is left and the text has changed. */
  onCommit: (text: string) => unknown;
  multiline?: boolean;
  rows?: number;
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
  value,
  onCommit,
  multiline = false,
  rows = 3,
  placeholder,
  hint,
  className,
  required,
  mono,
  maxLength,
  disabled,
  autoFocus,
}: TextFieldProps) {
  const draft = useDraft({ value, onCommit, required });
  const isFull = maxLength !== undefined && draft.isChanged && draft.text.length >= maxLength;
  const problem = isFull && `No more than ${maxLength} characters fit here.`;

  const onKeyDown = (event: KeyboardEvent<HTMLInputElement | HTMLTextAreaElement>) => {
    const field = event.currentTarget;
    if (event.key === 'Enter' && (!multiline || event.ctrlKey || event.metaKey)) {
      event.preventDefault();
      field.blur();
    } else if (event.key === 'Escape' && draft.isChanged) {
      event.preventDefault();
      draft.revert();
    }
  };

  const shared = {
    ...about({ id, hint, problem }),
    value: draft.text,
    placeholder,
    required,
    maxLength,
    disabled,
    autoFocus,
    onKeyDown,
    onBlur: draft.commit,
  };

  return (
    <Field id={id} label={label} hint={hint} problem={problem} className={className}>
      {multiline ? (
        <textarea
          {...shared}
          className={mono ? 'area mono' : 'area'}
          rows={rows}
          onChange={(event) => draft.type(event.target.value)}
        />
      ) : (
        <input
          {...shared}
          className={mono ? 'input mono' : 'input'}
          onChange={(event) => draft.type(event.target.value)}
        />
      )}
    </Field>
  );
}
