import { useBoxTools } from '@renderer/kit/boxes/useBoxTools';
import { type ReactNode, useId } from 'react';

interface PanelProps {
  title: string;
  /** Stands at the end of the heading's line. */
  end?: ReactNode;
  children: ReactNode;
}

/** A part of a sheet with its heading. */
export function Panel({ title, end, children }: PanelProps) {
  const id = useId();
  const { box, tools } = useBoxTools(title);
  return (
    <section {...box} className="sheet-panel" aria-labelledby={id}>
      <header>
        <h3 id={id} className="section">
          {title}
        </h3>
        {tools}
        {end}
      </header>
      {children}
    </section>
  );
}
