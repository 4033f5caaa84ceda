import { ShortField, type ShortFieldProps } from '@renderer/kit';
import { signed, typedNumber } from '../signed';

interface WholeFieldProps extends Omit<ShortFieldProps, 'value' | 'accept' | 'onCommit'> {
  value: number;
  min: number;
  max: number;
  /** A 0 is shown as nothing. */
  blankAt0?: boolean;
  onCommit: (value: number) => unknown;
}

/**
 * A whole number, held within its bounds. Letters put it back, and so does an emptied field, unless
 * empty is how the least is shown.
 */
export function WholeField({ value, min, max, blankAt0, onCommit, ...props }: WholeFieldProps) {
  const shown = (number: number) => (blankAt0 && number === 0 ? '' : String(number));
  return (
    <ShortField
      {...props}
      value={shown(value)}
      accept={(text) => {
        const number = !text && blankAt0 ? min : typedNumber(text);
        return number === null ? null : shown(Math.min(max, Math.max(min, number)));
      }}
      onCommit={(text) => onCommit(Number(text))}
    />
  );
}

interface BonusInputProps {
  label: string;
  value: number;
  commit: (bonus: number) => unknown;
}

/** A bonus with its sign. What is no number puts the stored one back. */
export function BonusInput({ label, value, commit }: BonusInputProps) {
  return (
    <ShortField
      label={`${label} bonus`}
      value={signed(value)}
      accept={(text) => {
        const bonus = typedNumber(text);
        return bonus === null ? null : signed(Math.min(99, Math.max(-99, bonus)));
      }}
      onCommit={(text) => commit(typedNumber(text)!)}
    />
  );
}
