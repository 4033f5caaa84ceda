import { type DamageType, spendAmount, typeAmount, usePicks } from './picks';

interface AmountFieldProps {
  /** Whose amount it is. */
  of: string;
  label: string;
  id?: string;
  className: string;
  placeholder?: string;
  damageType: DamageType;
}

/** Enter deals the damage, Shift+Enter heals, Esc empties it. The focus then leaves, for the keys. */
export function AmountField({ of, damageType, label, ...look }: AmountFieldProps) {
  const text = usePicks((s) => s.amounts[of] ?? '');
  return (
    <input
      {...look}
      aria-label={label}
      data-amount
      inputMode="numeric"
      autoComplete="off"
      maxLength={7}
      value={text}
      // Letters are keys of the fight.
      onChange={({ target }) => typeAmount(of, target.value.replaceAll(/[^\d.,-]/g, ''))}
      onKeyDown={(event) => {
        if (event.key === 'Enter') {
          if (event.repeat || !text) return;
          void spendAmount(of, event.shiftKey ? 'heal' : 'damage', damageType);
        } else if (event.key === 'Escape') typeAmount(of, '');
        else return;
        event.preventDefault();
        event.currentTarget.blur();
      }}
    />
  );
}
