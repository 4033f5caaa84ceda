import { ContextMenu, type MenuItem } from '@renderer/kit';

interface MenuUnderProps {
  button: HTMLElement;
  items: MenuItem[];
  onClose: () => void;
}

/** A menu below a button at the right edge, reaching to the left of it. */
export function MenuUnder({ button, items, onClose }: MenuUnderProps) {
  const { right, bottom } = button.getBoundingClientRect();
  return (
    <ContextMenu x={right - 220} y={bottom + 4} items={items} onClose={onClose} opener={button} />
  );
}
