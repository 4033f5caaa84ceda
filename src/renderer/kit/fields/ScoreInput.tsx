import type { ReactNode } from 'react';
import { Field } from './Field';
import { useDraft } from './useDraft';

interface ScoreInputProps {
  id: string;
  label: ReactNode;
  value: number;
  min: number;
  max: number;
  commit: (score: number) => unknown;
}

/** A whole number between two bounds. Anything else puts the stored number back. */
export function ScoreInput({ id, label, value, min, max, commit }: ScoreInputProps) {
  const draft = useDraft({
    value: String(value),
    accept: (text) =>
      /^[-+]?\d+$/.test(text) && +text >= min && +text <= max ? String(+text) : null,
    onCommit: (text) => commit(+text),
  });
  return (
    <Field id={id} label={label}>
      <input
        id={id}
        className="input score"
        inputMode="numeric"
        autoComplete="off"
        data-nothing-lost
        title={`${min} to ${max}`}
        value={draft.text}
        onFocus={(event) => event.currentTarget.select()}
        onChange={(event) => draft.type(event.target.value)}
        onBlur={draft.commit}
        onKeyDown={(event) => {
          if (event.key === 'Enter') event.currentTarget.blur();
          else if (event.key === 'Escape' && draft.isChanged) draft.revert();
          else return;
          event.preventDefault();
        }}
      />
    </Field>
  );
}
