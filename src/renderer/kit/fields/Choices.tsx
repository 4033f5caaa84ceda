import { type KeyboardEvent, type ReactNode, useRef } from 'react';
import { stepByKey } from '../focus';

interface Choice<V extends string> {
  value: V;
  label: ReactNode;
  title?: string;
  disabled?: boolean;
}

interface ChoicesProps<V extends string> {
  /** What is chosen here, for a screen reader. */
  label: string;
  value: V;
  choices: readonly Choice<V>[];
  onChange: (value: V) => void;
  className?: string;
}

/** Two to five choices of one value, side by side. */
export function Segments<V extends string>(props: ChoicesProps<V>) {
  const { row, onKeyDown, tabStop } = useChoiceKeys(props);
  return (
    <div
      ref={row}
      className={props.className ? `seg ${props.className}` : 'seg'}
      role="radiogroup"
      aria-label={props.label}
      onKeyDown={onKeyDown}
    >
      {props.choices.map((choice) => (
        // biome-ignore lint/a11y/useSemanticElements: a button takes Home, End and one Tab stop
        <button
          key={choice.value}
          type="button"
          role="radio"
          aria-checked={choice.value === props.value}
          data-value={choice.value}
          title={choice.title}
          disabled={choice.disabled}
          tabIndex={choice.value === tabStop ? 0 : -1}
          onClick={() => props.onChange(choice.value)}
        >
          {choice.label}
        </button>
      ))}
    </div>
  );
}

/** The parts of a panel, one shown at a time. */
export function Tabs<V extends string>(props: ChoicesProps<V>) {
  const { row, onKeyDown, tabStop } = useChoiceKeys(props);
  return (
    <div
      ref={row}
      className={props.className ? `tabs ${props.className}` : 'tabs'}
      role="tablist"
      aria-label={props.label}
      onKeyDown={onKeyDown}
    >
      {props.choices.map((choice) => (
        <button
          key={choice.value}
          type="button"
          className="tab"
          role="tab"
          aria-selected={choice.value === props.value}
          data-value={choice.value}
          title={choice.title}
          disabled={choice.disabled}
          tabIndex={choice.value === tabStop ? 0 : -1}
          onClick={() => props.onChange(choice.value)}
        >
          {choice.label}
        </button>
      ))}
    </div>
  );
}

/** The row is one stop for the Tab key; arrow keys, Home and End choose inside it. */
function useChoiceKeys<V extends string>({ value, choices, onChange }: ChoicesProps<V>) {
  const row = useRef<HTMLDivElement>(null);
  const open = choices.filter((choice) => !choice.disabled);
  const at = open.findIndex((choice) => choice.value === value);

  const onKeyDown = (event: KeyboardEvent) => {
    const next = open[stepByKey(event.key, at, open.length) ?? -1];
    if (!next) return;
    event.preventDefault();
    onChange(next.value);
    row.current!.querySelector<HTMLElement>(`[data-value="${CSS.escape(next.value)}"]`)!.focus();
  };

  return { row, onKeyDown, tabStop: open[Math.max(at, 0)]?.value };
}
