import { type ReactNode, useLayoutEffect } from 'react';
import { Layer } from './Layer';
import type { useHoverCard } from './useHoverCard';
import { usePlacedUnder } from './usePlaced';

interface HoverPaperProps {
  hover: Pick<ReturnType<typeof useHoverCard>, 'keep' | 'hide' | 'close'>;
  /** What the card stands at. */
  at: HTMLElement;
  /** Presses in here are left to what is pressed; `at` without it. */
  opener?: HTMLElement | null;
  children: ReactNode;
}

type Said = { role: 'tooltip' } | { role: 'dialog'; label: string };

/** The open card of `useHoverCard`. As a dialog it holds things to press, and has the focus after a key. */
export function HoverPaper({ hover, at, opener = at, children, ...said }: HoverPaperProps & Said) {
  return (
    <Layer onClose={hover.close} opener={opener}>
      <Paper hover={hover} at={at} {...said}>
        {children}
      </Paper>
    </Layer>
  );
}

function Paper({ hover, at, children, ...said }: Omit<HoverPaperProps, 'opener'> & Said) {
  const paper = usePlacedUnder(at);
  const isDialog = said.role === 'dialog';
  useLayoutEffect(() => {
    if (isDialog && at.matches(':focus-visible')) paper.current!.focus();
  }, [isDialog, at, paper]);
  return (
    <div
      ref={paper}
      className="popover hover-card"
      role={said.role}
      {...(said.role === 'dialog' && { 'aria-label': said.label, tabIndex: -1 })}
      onPointerEnter={hover.keep}
      onPointerLeave={hover.hide}
    >
      {children}
    </div>
  );
}
