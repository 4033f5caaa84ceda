import { useBoxTools } from '@renderer/kit/boxes/useBoxTools';
import { StoredFold } from '@renderer/kit/panels/StoredFold';
import { createContext, type ReactNode, useContext, useId } from 'react';
import { useSheet } from '../useSheet';

/** Around panels that are rows to open: what some of them say while they are closed, by title. */
export const PanelFolds = createContext<Record<string, ReactNode> | null>(null);

interface PanelProps {
  title: string;
  /** Its tab says the same: only a screen reader hears it again. */
  isNamedByTab?: boolean;
  /** It only offers what could be added. */
  isEmpty?: boolean;
  /** Stands at the end of the heading's line. */
  end?: ReactNode;
  children: ReactNode;
}

/** A part of a sheet with its heading. */
export function Panel(props: PanelProps) {
  const { type } = useSheet().card;
  const folds = useContext(PanelFolds);
  if (!folds) return <OpenPanel {...props} />;
  const { title, end, children } = props;
  return (
    <StoredFold title={title} of={type} brief={folds[title]}>
      {end}
      {children}
    </StoredFold>
  );
}

function OpenPanel({ title, isNamedByTab = false, isEmpty = false, end, children }: PanelProps) {
  const id = useId();
  const { box, tools } = useBoxTools(title);
  return (
    <section
      {...box}
      className="sheet-panel"
      data-empty={isEmpty || undefined}
      aria-labelledby={id}
    >
      <header>
        <h3 id={id} className={isNamedByTab ? 'section is-on-tab' : 'section'}>
          {title}
        </h3>
        {tools}
        {end}
      </header>
      {children}
    </section>
  );
}
