import type { SpriteIcon } from '@shared/shell/spriteIcon';
import type { ReactNode } from 'react';
import { Icon } from '../icons/Icon';

interface EmptyProps {
  emblem: SpriteIcon;
  title: string;
  /** One sentence on what to do. */
  children: ReactNode;
  /** At most two buttons. */
  actions?: ReactNode;
}

/** Stands where nothing is yet. */
export function Empty({ emblem, title, children, actions }: EmptyProps) {
  return (
    <div className="empty">
      <Icon icon={emblem} size={56} className="emblem" />
      <b>{title}</b>
      <span>{children}</span>
      {actions && <div className="btn-row">{actions}</div>}
    </div>
  );
}
