import { glide, IconButton } from '@renderer/kit';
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
    const more = { left: scrollLeft > 1, right: scrollLeft + clientWidth < scrollWidth - 1 };
    hideCutButtons(strip.current!, more);
    setMore(more);
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: other buttons need other observers
  useLayoutEffect(() => {
    let shown = strip.current!.querySelector(`[data-board="${boardId}"]`);
    const size = new ResizeObserver(() => {
      // Only now: before, the browser would have to lay out the new board twice.
      shown?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
      shown = null;
      measure();
    });
    for (const element of [strip.current!, ...strip.current!.children]) size.observe(element);
    return () => size.disconnect();
  }, [boardId, children, measure]);

  const move = (way: -1 | 1) => {
    const left = way * 0.8 * strip.current!.clientWidth;
    strip.current!.scrollBy({ left, behavior: glide() });
  };
  return (
    <div className="view-strip-box">
      <div ref={strip} className="view-strip" onScroll={measure}>
        {children}
      </div>
      {more.left && (
        <IconButton
          icon={ChevronLeft}
          look="bar"
          className="to-left"
          label="More storylines to the left"
          onClick={() => move(-1)}
        />
      )}
      {more.right && (
        <IconButton
          icon={ChevronRight}
          look="bar"
          className="to-right"
          label="More storylines to the right"
          onClick={() => move(1)}
        />
      )}
    </div>
  );
}

/** How wide an arrow is, as in the styles. It lies over the end of the strip. */
const ARROW_PX = 28;

/** A button that is partly beyond an edge, or under an arrow, keeps its place but isn't seen. */
function hideCutButtons(strip: HTMLElement, more: { left: boolean; right: boolean }): void {
  const view = strip.getBoundingClientRect();
  const from = view.left + (more.left ? ARROW_PX : 0) - 1;
  const to = view.right - (more.right ? ARROW_PX : 0) + 1;
  const buttons = [...strip.children] as HTMLElement[];
  const boxes = buttons.map((button) => button.getBoundingClientRect());
  for (const [at, { left, right }] of boxes.entries()) {
    buttons[at]!.style.visibility = left >= from && right <= to ? '' : 'hidden';
  }
}
