import { Icon } from '@renderer/kit';
import { Check } from 'lucide-react';

interface PipsProps {
  /** "Level 1 slot" */
  label: string;
  total: number;
  used: number;
  /** No more boxes than these are drawn. */
  most: number;
  onChange: (used: number) => unknown;
}

/** A box for each use: full while it is left, ticked once it is spent. */
export function Pips({ label, total, used, most, onChange }: PipsProps) {
  const left = Math.max(0, total - used);
  return (
    <fieldset className="pips" aria-label={`${label}: ${left} of ${total} left`}>
      {Array.from({ length: Math.min(total, most) }, (_, at) => {
        const isUsed = at < used;
        return (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: a box is its place
            key={at}
            type="button"
            className={isUsed ? 'pip is-used' : 'pip'}
            aria-label={`${label} ${at + 1}${isUsed ? ' (used)' : ''}`}
            aria-pressed={isUsed}
            onClick={() => onChange(isUsed ? at : at + 1)}
          >
            {isUsed && <Icon icon={Check} size={14} />}
          </button>
        );
      })}
    </fieldset>
  );
}
