import { Button, type Option, Select } from '@renderer/kit';
import { upperFirst } from '@shared/basics/upperFirst';

interface ChoiceProps<V extends string> {
  id: string;
  label: string;
  value: V;
  choices: readonly V[];
  /** What comes by itself, and what says so: "the clock". */
  auto?: { value: V; from: string; onBack: () => void };
  onChange: (value: V) => void;
}

/** One of a few words that go into a drawing. What comes by itself can be had back. */
export function Choice<V extends string>({
  id,
  label,
  value,
  choices,
  auto,
  onChange,
}: ChoiceProps<V>) {
  const options = choices.map(
    (choice): Option<V> => ({ value: choice, label: upperFirst(choice) }),
  );
  const hint =
    auto &&
    (auto.value === value ? (
      `From ${auto.from}`
    ) : (
      <Button look="link" onClick={auto.onBack}>
        Back to {auto.value} ({auto.from})
      </Button>
    ));
  return (
    <Select id={id} label={label} value={value} options={options} hint={hint} onChange={onChange} />
  );
}
