import { type RefObject, useLayoutEffect } from 'react';

/** Hides the parts of a list marked `data-if-it-fits`, from the first that its height has no room for. */
export function useOnlyWhatFits(list: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const flow = list.current!;
    const hideRest = () => {
      const parts = [...flow.querySelectorAll<HTMLElement>('[data-if-it-fits]')];
      for (const part of parts) part.hidden = false;
      const end = flow.clientHeight + 1;
      const over = parts.findIndex(({ offsetTop, offsetHeight }) => offsetTop + offsetHeight > end);
      if (over >= 0) for (const part of parts.slice(over)) part.hidden = true;
    };
    hideRest();
    const sizes = new ResizeObserver(hideRest);
    sizes.observe(flow);
    return () => sizes.disconnect();
  });
}
