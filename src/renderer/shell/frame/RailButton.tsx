import { Icon, type SpriteIcon } from '@renderer/kit';
import type { ComponentProps } from 'react';

interface RailButtonProps extends ComponentProps<'button'> {
  icon: SpriteIcon;
  label?: string;
}

export function RailButton({ icon, label, className = '', ...rest }: RailButtonProps) {
  return (
    <button type="button" {...rest} className={`rail-btn ${className}`}>
      <Icon icon={icon} size={22} />
      {label}
    </button>
  );
}
