import { type ReactNode, useEffect } from 'react';
import { create } from 'zustand';

type Draw = (onClose: () => void) => ReactNode;

const useOpened = create<{ draw: Draw | null }>(() => ({ draw: null }));
const close = () => useOpened.setState({ draw: null });

/**
 * Opens a dialog from where no component stands ready to draw it, such as a menu's row:
 *
 *   onClick: () => openDialog((onClose) => <ColourDialog cards={cards} onClose={onClose} />)
 */
export const openDialog = (draw: Draw): void => useOpened.setState({ draw });

/** Draws that dialog; mounted once in every window. It goes with the campaign it is about. */
export function OpenedDialog(): ReactNode {
  useEffect(() => close, []);
  return useOpened((s) => s.draw)?.(close);
}
