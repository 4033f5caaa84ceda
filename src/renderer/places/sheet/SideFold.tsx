import { Icon, type IconSource } from '@renderer/kit';
import { ChevronRight } from 'lucide-react';
import type { ReactNode } from 'react';

interface SideFoldProps {
  icon: IconSource;
  title: string;
  /** What there is to know without opening it. */
  brief: string;
  children: ReactNode;
}

/** A row at the foot of the map's panel, which opens. */
export function SideFold({ icon, title, brief, children }: SideFoldProps) {
  return (
    <details
      className="map-fold"
      aria-label={title}
      onToggle={({ currentTarget }) =>
        currentTarget.open && currentTarget.scrollIntoView({ block: 'nearest' })
      }
    >
      <summary className="foot-row">
        <Icon icon={icon} />
        <b>{title}</b>
        <span>{brief}</span>
        <Icon icon={ChevronRight} className="turns" />
      </summary>
      <div className="map-fold-body">{children}</div>
    </details>
  );
}
