import type { ReactNode } from 'react';
import { about, Field } from '../fields/Field';
import type { Option } from '../fields/Select';
import { GroupedPicker } from './GroupedPicker';

interface PickFieldProps<V extends string> {
  id: string;
  label: ReactNode;
  /** The name of the search field in its list. */
  search: string;
  value: V;
  options: readonly Option<V>[];
  onChange: (value: V) => void;
  hint?: ReactNode;
}

/** A `Select` for what the campaign has many of, such as cards and places: typing searches in its list. */
export function PickField<V extends string>({
  id,
  label,
  search,
  value,
  options,
  onChange,
  hint,
}: PickFieldProps<V>) {
  return (
    <Field id={id} label={label} hint={hint}>
      <GroupedPicker
        {...about({ id, hint })}
        label={search}
        groups={[{ items: options }]}
        value={value}
        onPick={(picked) => onChange(picked as V)}
      />
    </Field>
  );
}
