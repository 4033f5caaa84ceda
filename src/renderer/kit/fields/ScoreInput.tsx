import type { ReactNode } from 'react';
import { Field } from './Field';
import { ShortField } from './ShortField';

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
  return (
    <Field id={id} label={label}>
      <ShortField
        id={id}
        className="input score"
        inputMode="numeric"
        title={`${min} to ${max}`}
        value={String(value)}
        accept={(text) =>
          /^[-+]?\d+$/.test(text) && +text >= min && +text <= max ? String(+text) : null
        }
        onCommit={(text) => commit(+text)}
      />
    </Field>
  );
}
