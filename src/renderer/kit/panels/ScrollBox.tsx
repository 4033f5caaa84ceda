import { type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { glide } from '../motion';

interface ScrollBoxProps {
  /** Makes the list a named region. */
  label?: string;
  /** How many rows an arrow moves; each is a `[data-row]`. */
  step?: number;
  /** A change of it scrolls back to the top. */
  resetKey?: unknown;
  children: ReactNode;
}

/** A list that scrolls by whole rows, with an arrow button above and below. */
export function ScrollBox({ label, step = 4, resetKey, children }: ScrollBoxProps) {
  const area = useRef<HTMLDivElement>(null);
  const [ends, setEnds] = useState({ atTop: true, atEnd: true });

  const rowElements = () => [...area.current!.querySelectorAll<HTMLElement>('[data-row]')];

  const measure = () => {
    const box = area.current!;
    const { top, height } = box.getBoundingClientRect();
    const bottom = top + height;
    const cut = rowElements()
      .map((row) => row.getBoundingClientRect())
      .find((row) => row.top < bottom - 1 && row.bottom > bottom + 1);
    const shown = cut ? bottom - cut.top : 0;
    box.style.clipPath = shown > 0 && shown < height ? `inset(0 0 ${shown}px)` : '';
    const atTop = box.scrollTop <= 1;
    const atEnd = box.scrollTop + box.clientHeight >= box.scrollHeight - 1;
    setEnds((now) => (now.atTop === atTop && now.atEnd === atEnd ? now : { atTop, atEnd }));
  };

  // The children may have changed with any render.
  useLayoutEffect(measure);

  const latestMeasure = useRef(measure);
  latestMeasure.current = measure;
  useEffect(() => {
    const observer = new ResizeObserver(() =>
      requestAnimationFrame(() => area.current && latestMeasure.current()),
    );
    observer.observe(area.current!);
    return () => observer.disconnect();
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: it only tells when
  useLayoutEffect(() => {
    area.current!.scrollTop = 0;
  }, [resetKey]);

  const move = (by: number) => {
    const tops = rowElements().map((row) => row.getBoundingClientRect().top);
    const { top } = area.current!.getBoundingClientRect();
    const current = tops.findIndex((rowTop) => rowTop >= top - 1);
    const target = tops[Math.max(0, Math.min(current + by, tops.length - 1))];
    if (target !== undefined) area.current!.scrollBy({ top: target - top, behavior: glide() });
  };

  const arrow = (sign: string, name: string, by: number, isDone: boolean) => (
    <button
      type="button"
      className="scroll-arrow"
      aria-label={name}
      title={name}
      disabled={isDone}
      onClick={() => move(by)}
    >
      {sign}
    </button>
  );

  return (
    <div className="scroll-box">
      {arrow('▲', 'Scroll up', -step, ends.atTop)}
      <section ref={area} className="scroll-area" aria-label={label} onScroll={measure}>
        {children}
      </section>
      {arrow('▼', 'Scroll down', step, ends.atEnd)}
    </div>
  );
}
