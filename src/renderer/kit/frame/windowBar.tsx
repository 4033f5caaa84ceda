import { createContext, type ReactNode, useContext, useLayoutEffect } from 'react';
import { createPortal } from 'react-dom';

/** Where the window that holds a part takes what that part puts into its bar. */
interface WindowBar {
  title: HTMLElement;
  tools: HTMLElement;
}

export const WindowBarContext = createContext<WindowBar | null>(null);

interface WindowTitleProps {
  /** What is seen in the window says it already. */
  isOnlyHeard?: boolean;
  children: ReactNode;
}

/** Stands in the bar of the window on the desk, in place of the window's own title. */
export function WindowTitle({ isOnlyHeard = false, children }: WindowTitleProps) {
  const bar = useContext(WindowBarContext);
  // Not every browser looks again at `:has()` for what comes later.
  useLayoutEffect(() => {
    const heading = bar?.title.parentElement;
    if (heading) heading.dataset.own = isOnlyHeard ? 'heard' : 'seen';
    return () => heading?.removeAttribute('data-own');
  }, [bar, isOnlyHeard]);
  return (
    bar && createPortal(isOnlyHeard ? <span className="sr">{children}</span> : children, bar.title)
  );
}

/**
 * The tools of a part that is shown in a window on the desk: `<Button look="bar">` and menus. They
 * stand in the window's bar, and fold into a "⋯" where it is too narrow for them.
 */
export function WindowTools({ children }: { children: ReactNode }) {
  const bar = useContext(WindowBarContext);
  return bar && createPortal(children, bar.tools);
}
