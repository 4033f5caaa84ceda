import { useLayoutEffect } from 'react';
import { Layer } from '../layers/Layer';
import { atPoint, type Box, placeUnder } from '../layers/place';
import { usePlaced } from '../layers/usePlaced';
import type { MenuItem } from './MenuItem';
import { MenuRows } from './MenuRows';

interface ContextMenuProps {
  /** Where it opens, in the window. */
  x: number;
  y: number;
  items: MenuItem[];
  onClose: () => void;
  label?: string;
  /** The button that opened it, when that button also closes it. */
  opener?: HTMLElement | null;
}

export function ContextMenu({ x, y, opener, ...menu }: ContextMenuProps) {
  return (
    <Layer onClose={menu.onClose} opener={opener}>
      <MenuAt box={() => atPoint(x, y)} {...menu} />
    </Layer>
  );
}

interface MenuAtProps {
  box: () => Box;
  items: MenuItem[];
  onClose: () => void;
  label?: string;
}

/** The paper of a menu, under a point or a button. Opened by a key, it begins at its first row. */
export function MenuAt({ box, ...rows }: MenuAtProps) {
  const menu = usePlaced(box, (box, size, window) => placeUnder(box, size, window, 2));
  useLayoutEffect(() => {
    const isByKey = document.activeElement?.matches(':focus-visible');
    const start = isByKey ? '[role^="menuitem"]' : '[role="menu"]';
    menu.current!.querySelector<HTMLElement>(start)?.focus();
  }, [menu]);
  return (
    <div ref={menu} className="ctx-menu">
      <MenuRows {...rows} />
    </div>
  );
}
