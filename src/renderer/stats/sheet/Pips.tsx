import { Icon, ShortField } from '@renderer/kit';
import { Check, Minus } from 'lucide-react';
import { signed, typedNumber } from '../signed';

interface PipsProps {
  /** "Level 1 slot" */
  label: string;
  total: number;
  used: number;
  /** More boxes than these aren't drawn: what is left is then a number. */
  most: number;
  /** Works out how many are used then: two quick presses both count. */
  onChange: (next: (used: number) => number) => unknown;
}

/** A box for each use: full while it is left, ticked once it is spent. */
export function Pips({ label, total, used, most, onChange }: PipsProps) {
  const left = Math.max(0, total - used);
  if (total > most) return <Left label={label} total={total} left={left} onChange={onChange} />;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset can't stand in a paragraph
    <span role="group" className="pips" aria-label={`${label}: ${left} of ${total} left`}>
      {Array.from({ length: total }, (_, at) => {
        const isUsed = at < used;
        return (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: a box is its place
            key={at}
            type="button"
            className={isUsed ? 'pip is-used' : 'pip'}
            aria-label={`${label} ${at + 1}${isUsed ? ' (used)' : ''}`}
            aria-pressed={isUsed}
            // A double click spends one, and doesn't give it back.
            onClick={({ detail }) => detail < 2 && onChange(() => (isUsed ? at : at + 1))}
          >
            {isUsed && <Icon icon={Check} size={14} />}
          </button>
        );
      })}
    </span>
  );
}

interface LeftProps extends Pick<PipsProps, 'label' | 'total' | 'onChange'> {
  left: number;
}

/** Many uses: typed over, or spent with "−12" and given back with "+5", as hit points are. */
function Left({ label, total, left, onChange }: LeftProps) {
  const within = (left: number) => Math.min(total, Math.max(0, left));
  const isChange = (text: string) => /^\s*[+−-]/.test(text);
  return (
    <span className="uses-left">
      <ShortField
        label={`${label}: left`}
        title="Type what is left, or −12 to spend twelve"
        maxLength={4}
        value={String(left)}
        accept={(text) => {
          const typed = typedNumber(text);
          if (typed === null) return null;
          return isChange(text) ? signed(typed) : String(within(typed));
        }}
        onCommit={(text) => {
          const typed = typedNumber(text)!;
          return onChange((used) => total - within(isChange(text) ? total - used + typed : typed));
        }}
      />
      /{total}
      <button
        type="button"
        className="pip"
        aria-label={`${label}: spend one`}
        title="Spend one"
        disabled={left === 0}
        onClick={() => onChange((used) => Math.min(total, used + 1))}
      >
        <Icon icon={Minus} size={14} />
      </button>
    </span>
  );
}
