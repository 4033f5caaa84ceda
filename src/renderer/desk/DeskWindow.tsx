import type { ReactNode } from 'react';

interface DeskWindowProps {
  title: string;
  /** Names its styles: `kind-party`. */
  kind: string;
  /** What stands in the bar, where that is more than the title. */
  bar?: ReactNode;
  children: ReactNode;
}

/** One sheet of paper on the desk, with its name in a bar. */
export function DeskWindow({ title, kind, bar, children }: DeskWindowProps) {
  return (
    <section className={`dw-win kind-${kind}`} aria-label={title}>
      <header className="dw-bar">{bar ?? <h2 className="dw-title">{title}</h2>}</header>
      <div className="dw-body">{children}</div>
    </section>
  );
}
