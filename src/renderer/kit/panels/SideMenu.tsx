import { type CSSProperties, type ReactNode, useState } from 'react';

interface SideMenuProps {
  label: string;
  className?: string;
  style?: CSSProperties;
  /** The grip that resizes it. */
  grip?: ReactNode;
  /** What somebody has just asked to see in it: another one unfolds it. */
  asked?: string | null;
  children: ReactNode;
}

/** A side column; where its screen is narrow, it folds away behind a tab with its name. */
export function SideMenu({ label, className, style, grip, asked = null, children }: SideMenuProps) {
  const [isOpen, setOpen] = useState(asked !== null);
  const [before, setBefore] = useState(asked);
  if (asked !== before) {
    setBefore(asked);
    if (asked !== null) setOpen(true);
  }
  return (
    <aside
      className={className ? `side-menu ${className}` : 'side-menu'}
      style={style}
      data-open={isOpen}
      aria-label={label}
    >
      {grip}
      <button
        type="button"
        className="side-menu-tab"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {isOpen ? `Hide ${label.toLowerCase()}` : label}
      </button>
      <div className="side-menu-body">{children}</div>
    </aside>
  );
}
