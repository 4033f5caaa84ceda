import { useLayoutEffect, useRef, useState } from 'react';

/** A host narrower than this shows the compact sheet. */
const LEAST_PX = 760;

/** Whether a sheet inside another window stands in a narrow host. Its own screen is never compact. */
export function useCompact(embedded: boolean) {
  const page = useRef<HTMLElement>(null);
  const [isCompact, setCompact] = useState(false);
  useLayoutEffect(() => {
    if (!embedded) return;
    const host = page.current!.parentElement!;
    const measure = () => setCompact(host.clientWidth < LEAST_PX);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(host);
    return () => observer.disconnect();
  }, [embedded]);
  return { page, isCompact };
}
