import type { ReactNode } from 'react';

interface DeskWindowProps {
  title: string;
  /** Names its styles: `kind-party`. */
  kind: string;
  /** What stands beside the title. */
  tools?: ReactNode;
  children: ReactNode;
}

/** One sheet of paper on the desk, with its name in a bar. */
export function DeskWindow({ title, kind, tools, children }: DeskWindowProps) {
  return (
    <section className={`dw-win kind-${kind}`} aria-label={title}>
      <header className="dw-bar">
        <h2 className="dw-title">{title}</h2>
        {tools}
      </header>
      <div className="dw-body">{children}</div>
    </section>
  );
}
