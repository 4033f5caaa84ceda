import { Check } from 'lucide-react';
import type { ReactNode } from 'react';
import { Icon } from '../icons/Icon';

interface CheckBoxProps {
  checked: boolean;
  /** `withShift`: for a range, in a list of them. */
  onChange: (checked: boolean, withShift: boolean) => void;
  disabled?: boolean;
  title?: string;
  children: ReactNode;
}

export function CheckBox({ checked, onChange, disabled, title, children }: CheckBoxProps) {
  return (
    <label className="check" title={title}>
      <input
        type="checkbox"
        className="sr"
        checked={checked}
        disabled={disabled}
        // React tells of a change with the click, or the key's click, that made it.
        onChange={({ target, nativeEvent }) =>
          onChange(target.checked, (nativeEvent as MouseEvent).shiftKey)
        }
      />
      <span className={checked ? 'box on' : 'box'}>
        <Icon icon={Check} />
      </span>
      {children}
    </label>
  );
}

interface RadioProps extends Omit<CheckBoxProps, 'onChange'> {
  onChange: (checked: boolean) => void;
  /** The same for all choices of one value. */
  name: string;
}

export function Radio({ name, checked, onChange, disabled, title, children }: RadioProps) {
  return (
    <label className="check" title={title}>
      <input
        type="radio"
        className="sr"
        name={name}
        checked={checked}
        disabled={disabled}
        onChange={(event) => onChange(event.target.checked)}
      />
      <span className={checked ? 'box round on' : 'box round'} />
      {children}
    </label>
  );
}
