import { type ReactNode, useId, useLayoutEffect, useRef } from 'react';

interface WindowTab {
  key: string;
  name: ReactNode;
  title?: string;
  /** Of the button that closes it. */
  closeLabel: string;
  closeTitle: string;
  onShow: () => void;
  onClose: () => void;
}

interface WindowTabsProps {
  label: string;
  tabs: readonly WindowTab[];
  shownKey: string | undefined;
  /** What stands beside them. */
  children?: ReactNode;
}

/** What is open in a window, each in a tab that can be closed. Of many rows the one that is needed shows. */
export function WindowTabs({ label, tabs, shownKey, children }: WindowTabsProps) {
  const id = useId();
  const row = useRef<HTMLDivElement>(null);
  const shownAt = tabs.findIndex(({ key }) => key === shownKey);
  // biome-ignore lint/correctness/useExhaustiveDependencies: it can come to lie in another row
  useLayoutEffect(() => {
    const list = row.current!;
    const shown = list.children[shownAt] as HTMLElement | undefined;
    if (shown) list.scrollTop = shown.offsetTop;
  }, [shownAt, tabs.length]);
  return (
    <div className="tabs dw-tabs">
      {/* The tabs belong to it, but not what closes them. */}
      <span
        role="tablist"
        aria-label={label}
        aria-owns={tabs.map((_, at) => `${id}-${at}`).join(' ')}
      />
      <div ref={row} className="tab-row">
        {tabs.map(({ key, name, title, closeLabel, closeTitle, onShow, onClose }, at) => (
          <span key={key} className="card-tab">
            <button
              id={`${id}-${at}`}
              type="button"
              role="tab"
              className="tab"
              title={title}
              aria-selected={at === shownAt}
              onClick={onShow}
            >
              {name}
            </button>
            <button
              type="button"
              className="close-tab"
              aria-label={closeLabel}
              title={closeTitle}
              onClick={onClose}
            >
              ✕
            </button>
          </span>
        ))}
      </div>
      {children}
    </div>
  );
}
