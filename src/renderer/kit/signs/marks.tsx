import type { CSSProperties, ReactNode } from 'react';

/** A card's type: filled with its colour, in capitals. */
export function Badge({ colour, children }: { colour: string; children: ReactNode }) {
  return (
    <b className="badge" style={{ '--tc': colour } as CSSProperties}>
      {children}
    </b>
  );
}

interface MarkProps {
  /** What the state means for the game master; `ai` for what the AI wrote. */
  tone?: 'good' | 'warn' | 'bad' | 'ai';
  title?: string;
  children: ReactNode;
}

/** A state, in a word or two. */
export function Mark({ tone, title, children }: MarkProps) {
  return (
    <span className={tone ? `mark ${tone}` : 'mark'} title={title}>
      {tone === 'ai' && '✦ '}
      {children}
    </span>
  );
}

interface ChipProps {
  /** A square in this colour before the name. */
  colour?: string;
  name: string;
  /** Leads to the thing itself. */
  onOpen?: () => void;
  openTitle?: string;
  /** More about it, after the name. */
  children?: ReactNode;
  onRemove: () => void;
  /** What its remove button does, for a screen reader. */
  removeLabel?: string;
  removeTitle?: string;
}

/** Something that was added and can be taken away again. */
export function Chip({
  colour,
  name,
  onOpen,
  openTitle,
  children,
  onRemove,
  removeLabel = `Remove ${name}`,
  removeTitle,
}: ChipProps) {
  return (
    <span
      className={colour ? 'chip' : 'chip plain'}
      style={colour ? ({ '--sc': colour } as CSSProperties) : undefined}
    >
      {onOpen ? (
        <button type="button" className="chip-name" title={openTitle} onClick={onOpen}>
          {name}
        </button>
      ) : (
        name
      )}
      {children}
      <button type="button" aria-label={removeLabel} title={removeTitle} onClick={onRemove}>
        ×
      </button>
    </span>
  );
}
