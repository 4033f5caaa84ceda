import { insertText } from '../text/textareaKeys';
import { leaveField } from './typeOn';
import { useDraft } from './useDraft';

export interface ShortFieldProps {
  /** Its name for a screen reader, where no label stands beside it. */
  label?: string;
  value: string;
  /** What a typed text is stored as; null puts the stored one back. */
  accept?: (text: string) => string | null;
  onCommit: (text: string) => unknown;
  className?: string;
  placeholder?: string;
  title?: string;
  maxLength?: number;
  id?: string;
  inputMode?: 'numeric';
}

/** A short text that looks like print until it is pointed at. Esc puts the stored text back, Ctrl+Z the typed one. */
export function ShortField({
  label,
  value,
  accept,
  onCommit,
  className = 'short-field',
  ...look
}: ShortFieldProps) {
  const draft = useDraft({ value, accept, onCommit });
  return (
    <input
      {...look}
      className={className}
      aria-label={label}
      autoComplete="off"
      data-stores-itself
      value={draft.text}
      onFocus={(event) => event.currentTarget.select()}
      onChange={(event) => draft.type(event.target.value)}
      onBlur={draft.commit}
      onKeyDown={(event) => {
        const field = event.currentTarget;
        if (event.key === 'Enter') leaveField(field);
        else if (event.key === 'Escape' && draft.isChanged) {
          insertText(field, 0, field.value.length, value, value.length);
          draft.revert();
        } else return;
        event.preventDefault();
      }}
    />
  );
}
