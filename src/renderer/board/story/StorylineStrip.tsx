import { IconButton } from '@renderer/kit';
import { ChevronLeft, ChevronRight } from 'lucide-react';
import { type ReactNode, useCallback, useLayoutEffect, useRef, useState } from 'react';

interface StorylineStripProps {
  /** The board on show: its button stays in view. */
  boardId: string;
  /** The buttons, each with its board's id as `data-board`. */
  children: ReactNode;
}

/** The buttons of the boards. Those that don't fit wait beyond an arrow, and none is cut in two. */
export function StorylineStrip({ boardId, children }: StorylineStripProps) {
  const strip = useRef<HTMLDivElement>(null);
  const [more, setMore] = useState({ left: false, right: false });
  const measure = useCallback(() => {
    const { scrollLeft, clientWidth, scrollWidth } = strip.current!;
    hideCutButtons(strip.current!);
    setMore({ left: scrollLeft > 1, right: scrollLeft + clientWidth < scrollWidth - 1 });
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: other buttons need other observers
  useLayoutEffect(() => {
    const shown = strip.current!.querySelector(`[data-board="${boardId}"]`);
    shown?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    const size = new ResizeObserver(measure);
    for (const element of [strip.current!, ...strip.current!.children]) size.observe(element);
    return () => size.disconnect();
  }, [boardId, children, measure]);

  const move = (way: -1 | 1) => {
    const left = way * 0.8 * strip.current!.clientWidth;
    strip.current!.scrollBy({ left, behavior: 'smooth' });
  };
  return (
    <>
      {more.left && (
        <IconButton
          icon={ChevronLeft}
          look="bar"
          label="More storylines to the left"
          onClick={() => move(-1)}
        />
      )}
      <div ref={strip} className="view-strip" onScroll={measure}>
        {children}
      </div>
      {more.right && (
        <IconButton
          icon={ChevronRight}
          look="bar"
          label="More storylines to the right"
          onClick={() => move(1)}
        />
      )}
    </>
  );
}

/** A button that is partly beyond an edge keeps its place, but isn't seen. */
function hideCutButtons(strip: HTMLElement): void {
  const view = strip.getBoundingClientRect();
  const buttons = [...strip.children] as HTMLElement[];
  const boxes = buttons.map((button) => button.getBoundingClientRect());
  for (const [at, { left, right }] of boxes.entries()) {
    const isWhole = left >= view.left - 1 && right <= view.right + 1;
    buttons[at]!.style.visibility = isWhole ? '' : 'hidden';
  }
}
