import { type ReactNode, useState } from 'react';

interface EncounterFoldProps {
  title: string;
  /** What is in it, while it is closed. */
  summary?: string;
  /** How it begins. */
  isOpen?: boolean;
  children: ReactNode;
}

/** A part of an encounter that opens when it is needed. */
export function EncounterFold({
  title,
  summary,
  isOpen: startsOpen = false,
  children,
}: EncounterFoldProps) {
  const [isOpen, setOpen] = useState(startsOpen);
  return (
    <section className="enc-fold" aria-label={title}>
      <button
        type="button"
        className="enc-fold-head"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <i aria-hidden="true">{isOpen ? '▾' : '▸'}</i>
        <b>{title}</b>
        {!isOpen && summary && <span>{summary}</span>}
      </button>
      {isOpen && <div className="enc-fold-body">{children}</div>}
    </section>
  );
}
