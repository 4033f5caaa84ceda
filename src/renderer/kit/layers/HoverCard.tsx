import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Layer } from './Layer';
import { placeUnder } from './place';
import { usePlaced } from './usePlaced';

/** How long the pointer rests before a card opens, and stays away before it closes. */
const OPEN_MS = 350;
const CLOSE_MS = 200;

interface HoverCardProps {
  /** What the card says; drawn only while it is open. */
  card: () => ReactNode;
  children: ReactNode;
}

/** More about a word: opens where the pointer rests or the focus comes by key, and goes with it. */
export function HoverCard({ card, children }: HoverCardProps) {
  const word = useRef<HTMLSpanElement>(null);
  const timer = useRef(0);
  const [isOpen, setOpen] = useState(false);
  useEffect(() => () => clearTimeout(timer.current), []);

  const turn = (open: boolean) => {
    clearTimeout(timer.current);
    timer.current = window.setTimeout(() => setOpen(open), open ? OPEN_MS : CLOSE_MS);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the word inside is what one reaches and uses
    <span
      ref={word}
      onPointerEnter={() => turn(true)}
      onPointerLeave={() => turn(false)}
      onFocus={(event) => event.target.matches(':focus-visible') && turn(true)}
      onBlur={() => turn(false)}
    >
      {children}
      {isOpen && (
        <Layer onClose={() => setOpen(false)} opener={word.current}>
          <HoverPaper
            word={word.current!}
            onEnter={() => clearTimeout(timer.current)}
            onLeave={() => turn(false)}
          >
            {card()}
          </HoverPaper>
        </Layer>
      )}
    </span>
  );
}

interface HoverPaperProps {
  word: HTMLElement;
  onEnter: () => void;
  onLeave: () => void;
  children: ReactNode;
}

function HoverPaper({ word, onEnter, onLeave, children }: HoverPaperProps) {
  const paper = usePlaced(
    () => word.getBoundingClientRect(),
    (box, size, window) => placeUnder(box, size, window, 4),
  );
  return (
    <div
      ref={paper}
      className="popover hover-card"
      role="tooltip"
      onPointerEnter={onEnter}
      onPointerLeave={onLeave}
    >
      {children}
    </div>
  );
}
