import type { ComponentProps } from 'react';
import { Icon, type IconSource } from '../icons/Icon';

interface ToolProps extends ComponentProps<'button'> {
  icon: IconSource;
  pressed?: boolean;
}

/** A button of the tool column: its icon over its word. */
export function Tool({ icon, pressed, children, ...rest }: ToolProps) {
  return (
    <button {...rest} type="button" className="tool" aria-pressed={pressed}>
      <Icon icon={icon} size={22} />
      {children}
    </button>
  );
}
