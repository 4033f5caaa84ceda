import { useLayoutEffect } from 'react';
import { Layer } from '../layers/Layer';
import { atPoint, placeUnder } from '../layers/place';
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

export function ContextMenu({ x, y, items, onClose, label, opener }: ContextMenuProps) {
  return (
    <Layer onClose={onClose} opener={opener}>
      <MenuAt x={x} y={y} items={items} onClose={onClose} label={label} />
    </Layer>
  );
}

function MenuAt({ x, y, ...rows }: ContextMenuProps) {
  const menu = usePlaced(() => atPoint(x, y), placeUnder);
  useLayoutEffect(() => menu.current!.querySelector<HTMLElement>('[role="menu"]')!.focus(), [menu]);
  return (
    <div ref={menu} className="ctx-menu">
      <MenuRows {...rows} />
    </div>
  );
}
