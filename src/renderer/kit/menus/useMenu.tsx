import { type ReactNode, useRef, useState } from 'react';
import { Layer } from '../layers/Layer';
import { MenuAt } from './ContextMenu';
import type { MenuItem } from './MenuItem';

/** A menu that drops from a button: spread `button` on the button and draw `menu` beside it. */
export function useMenu(label: string, items: () => MenuItem[]) {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  const menu: ReactNode = isOpen && (
    <Layer onClose={close} opener={button.current}>
      <MenuAt
        box={() => button.current!.getBoundingClientRect()}
        items={items()}
        onClose={close}
        label={label}
      />
    </Layer>
  );
  return {
    menu,
    button: {
      ref: button,
      'aria-haspopup': 'menu',
      'aria-expanded': isOpen,
      onClick: () => setOpen(!isOpen),
    } as const,
  };
}
