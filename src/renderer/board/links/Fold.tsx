import { type ReactNode, useState } from 'react';

/** A part of a panel that is closed until it is asked for. */
export function Fold({ label, children }: { label: string; children: ReactNode }) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button
        type="button"
        className="fold-row"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {label} {isOpen ? '▴' : '▾'}
      </button>
      {isOpen && children}
    </>
  );
}
