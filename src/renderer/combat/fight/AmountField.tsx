import { amountIn } from '@shared/combat/fight/amounts';
import { dealTyped, typeAmount, usePicks } from './picks';

interface AmountFieldProps {
  /** Whose amount it is. */
  of: string;
  label: string;
  id?: string;
  className: string;
  placeholder?: string;
  /** The mouse wheel changes it, too: only where nothing scrolls. */
  hasWheel?: boolean;
  onFocus?: () => void;
}

/** Enter deals the damage, Shift+Enter heals, Esc empties it. The focus then leaves, for the keys. */
export function AmountField({ of, label, hasWheel, ...look }: AmountFieldProps) {
  const text = usePicks((s) => s.amounts[of] ?? '');
  const isAmount = amountIn(text) !== null;
  return (
    <input
      {...look}
      aria-label={label}
      aria-invalid={text !== '' && !isAmount}
      data-amount
      data-long={text.length > 4 || undefined}
      title={hasWheel ? 'Type it (5+4 is added up), or turn the mouse wheel' : undefined}
      onWheel={({ deltaY }) => {
        if (!hasWheel || deltaY === 0) return;
        const next = (amountIn(text) ?? 0) + (deltaY < 0 ? 1 : -1);
        typeAmount(of, next > 0 ? String(next) : '');
      }}
      // What is in it is replaced, as after Tab. Done here, no letter typed meanwhile can be selected, too.
      onMouseDown={(event) => {
        const field = event.currentTarget;
        if (event.button !== 0 || document.activeElement === field) return;
        event.preventDefault();
        field.focus();
        field.select();
      }}
      inputMode="numeric"
      autoComplete="off"
      maxLength={20}
      value={text}
      onChange={({ target }) => typeAmount(of, target.value)}
      onKeyDown={(event) => {
        if (event.key === 'Enter') {
          if (event.repeat || !text) return;
          event.preventDefault();
          // What is no amount stays to be put right.
          if (!isAmount) return;
          dealTyped(of, event.shiftKey);
        } else if (event.key === 'Escape') typeAmount(of, '');
        else return;
        event.preventDefault();
        event.currentTarget.blur();
      }}
    />
  );
}
