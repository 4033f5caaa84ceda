import { type ReactNode, useState } from 'react';

interface FoldProps {
  label: string;
  /** Where the triangle stands. */
  sign?: 'before' | 'after';
  children: ReactNode;
}

/** A part of a panel that is closed until it is asked for. */
export function Fold({ label, sign = 'after', children }: FoldProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button
        type="button"
        className="fold-row"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {sign === 'before' && (isOpen ? '▾' : '▸')} {label}{' '}
        {sign === 'after' && (isOpen ? '▴' : '▾')}
      </button>
      {isOpen && children}
    </>
  );
}
