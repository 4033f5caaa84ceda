import type { ReactNode } from 'react';

export interface MenuEntry {
  label: string;
  /** Stands before the label, in place of a tick. */
  icon?: ReactNode;
  onClick?: () => void;
  /** What a right-click on the row does. */
  onContextMenu?: () => void;
  /** More about it, as the row's tooltip. */
  hint?: string;
  disabled?: boolean;
  danger?: boolean;
  /** Shows a tick, or keeps the place for one. */
  checked?: boolean;
  /** A word or sign at the right end, such as a count. */
  mark?: string;
  items?: MenuItem[];
  hidden?: boolean;
}

export type MenuItem = MenuEntry | 'separator';

/** The rows to draw: without hidden entries, and without rules that then divide nothing. */
export function visibleRows(items: MenuItem[]): MenuItem[] {
  const shown = items.filter((item) => item === 'separator' || !item.hidden);
  return shown.filter(
    (item, at) =>
      item !== 'separator' || (at > 0 && at < shown.length - 1 && shown[at - 1] !== 'separator'),
  );
}
