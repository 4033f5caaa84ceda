import type { ReactNode } from 'react';
import { Layer } from './Layer';
import { usePlacedUnder } from './usePlaced';

interface PopoverProps {
  /** The button it hangs under. */
  opener: HTMLElement;
  onClose: () => void;
  /** Only Esc and its own buttons close it: a press elsewhere would lose what it shows. */
  staysOpen?: boolean;
  /** What it is for, for a screen reader. */
  label: string;
  className?: string;
  children: ReactNode;
}

/** Paper that hangs under its button, until Esc or a press elsewhere closes it. */
export function Popover({ opener, onClose, staysOpen, ...paper }: PopoverProps) {
  return (
    <Layer onClose={onClose} opener={staysOpen ? document.body : opener}>
      <Paper under={opener} {...paper} />
    </Layer>
  );
}

interface PaperProps extends Pick<PopoverProps, 'label' | 'className' | 'children'> {
  under: HTMLElement;
}

function Paper({ under, label, className = '', children }: PaperProps) {
  const paper = usePlacedUnder(under);
  return (
    <div ref={paper} className={`popover ${className}`} role="dialog" aria-label={label}>
      {children}
    </div>
  );
}
