import type { CSSProperties, ReactNode } from 'react';
import { about, Field } from './Field';

interface SliderProps {
  id: string;
  label: ReactNode;
  value: number;
  min?: number;
  max?: number;
  step?: number;
  /** Called while it moves. */
  onChange: (value: number) => void;
  /** Called when it is let go, for what is stored. */
  onCommit?: (value: number) => unknown;
  hint?: ReactNode;
  disabled?: boolean;
}

export function Slider({
  id,
  label,
  value,
  min = 0,
  max = 100,
  step = 1,
  onChange,
  onCommit,
  hint,
  disabled,
}: SliderProps) {
  const part = ((value - min) / (max - min)) * 100;
  const commit = (event: { currentTarget: HTMLInputElement }) =>
    onCommit?.(event.currentTarget.valueAsNumber);
  return (
    <Field id={id} label={label} hint={hint}>
      <input
        {...about({ id, hint })}
        type="range"
        className="slider"
        style={{ '--v': `${part}%` } as CSSProperties}
        min={min}
        max={max}
        step={step}
        value={value}
        disabled={disabled}
        onChange={(event) => onChange(event.target.valueAsNumber)}
        onPointerUp={commit}
        onKeyUp={commit}
      />
    </Field>
  );
}
