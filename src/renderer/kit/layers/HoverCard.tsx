import { type ReactNode, useRef } from 'react';
import { HoverPaper } from './HoverPaper';
import { useHoverCard } from './useHoverCard';

interface HoverCardProps {
  /** What the card says; drawn only while it is open. */
  card: () => ReactNode;
  children: ReactNode;
}

/** More about a word: opens where the pointer rests or the focus comes by key, and goes with it. */
export function HoverCard({ card, children }: HoverCardProps) {
  const word = useRef<HTMLSpanElement>(null);
  const hover = useHoverCard();
  const show = () => hover.show(word.current!);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the word inside is what one reaches and uses
    <span
      ref={word}
      onPointerEnter={show}
      onPointerLeave={hover.hide}
      onFocus={(event) => event.target.matches(':focus-visible') && show()}
      onBlur={hover.hide}
    >
      {children}
      {hover.at && (
        <HoverPaper hover={hover} at={hover.at} role="tooltip">
          {card()}
        </HoverPaper>
      )}
    </span>
  );
}
