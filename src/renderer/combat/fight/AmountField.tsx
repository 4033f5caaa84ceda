import { amountIn, type DamageType, spendAmount, typeAmount, usePicks } from './picks';

interface AmountFieldProps {
  /** Whose amount it is. */
  of: string;
  label: string;
  id?: string;
  className: string;
  placeholder?: string;
  damageType: DamageType;
  /** The mouse wheel changes it, too: only where nothing scrolls. */
  hasWheel?: boolean;
}

/** Enter deals the damage, Shift+Enter heals, Esc empties it. The focus then leaves, for the keys. */
export function AmountField({ of, damageType, label, hasWheel, ...look }: AmountFieldProps) {
  const text = usePicks((s) => s.amounts[of] ?? '');
  return (
    <input
      {...look}
      aria-label={label}
      data-amount
      title={hasWheel ? 'Type it, or turn the mouse wheel' : undefined}
      onWheel={({ deltaY }) => {
        if (!hasWheel || deltaY === 0) return;
        const next = (amountIn(text) ?? 0) + (deltaY < 0 ? 1 : -1);
        typeAmount(of, next > 0 ? String(next) : '');
      }}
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
