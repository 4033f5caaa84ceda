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
  const { row, button } = useChoices(props, 'seg');
  return (
    <div {...row} role="radiogroup">
      {props.choices.map((choice) => (
        // biome-ignore lint/a11y/useSemanticElements: as a button it takes Home and End as well
        <button
          key={choice.value}
          {...button(choice)}
          role="radio"
          aria-checked={choice.value === props.value}
        />
      ))}
    </div>
  );
}

interface TabsProps<V extends string> extends ChoicesProps<V> {
  /**
   * `seg`: the panel shows the same things of two kinds. `strip`: small numbers in the bar of a window.
   * `head-tabs`: the parts of a screen, in its top bar.
   */
  look?: 'tabs' | 'seg' | 'strip' | 'head-tabs';
}

const TAB_CLASS = { tabs: 'tab', seg: undefined, strip: undefined, 'head-tabs': 'view-btn' };

/** The parts of a panel, one shown at a time. */
export function Tabs<V extends string>({ look = 'tabs', ...props }: TabsProps<V>) {
  const { row, button } = useChoices(props, look);
  return (
    <div {...row} role="tablist">
      {props.choices.map((choice) => (
        <button
          key={choice.value}
          {...button(choice)}
          className={TAB_CLASS[look]}
          role="tab"
          aria-selected={choice.value === props.value}
        />
      ))}
    </div>
  );
}

/** The row is one stop for the Tab key; arrow keys, Home and End choose inside it. */
function useChoices<V extends string>(
  { label, value, choices, onChange, className }: ChoicesProps<V>,
  look: string,
) {
  const ref = useRef<HTMLDivElement>(null);
  const open = choices.filter((choice) => !choice.disabled);
  const at = open.findIndex((choice) => choice.value === value);
  const tabStop = open[Math.max(at, 0)];

  const onKeyDown = (event: KeyboardEvent) => {
    const next = open[stepByKey(event, at, open.length) ?? -1];
    if (!next) return;
    event.preventDefault();
    onChange(next.value);
    ref.current!.querySelector<HTMLElement>(`[data-value="${CSS.escape(next.value)}"]`)!.focus();
  };

  return {
    row: {
      ref,
      className: className ? `${look} ${className}` : look,
      'aria-label': label,
      onKeyDown,
    },
    button: (choice: Choice<V>) => ({
      type: 'button' as const,
      'data-value': choice.value,
      title: choice.title,
      disabled: choice.disabled,
      tabIndex: choice === tabStop ? 0 : -1,
      onClick: () => onChange(choice.value),
      children: choice.label,
    }),
  };
}
