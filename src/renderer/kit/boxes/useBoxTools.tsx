import { ArrowDown, ArrowUp, Minus, Plus } from 'lucide-react';
import { type KeyboardEvent, useLayoutEffect, useRef, useState } from 'react';
import { IconButton } from '..';
import { stepByKey } from '../focus';
import { boxContainer, moveBox, refreshBoxes } from './arrangeBoxes';
import { plainBoxTitle, toggleFold, useBoxes, useFolded } from './boxStore';

/**
 * Makes a part of a screen a box that the game master can fold to its heading and move up or down:
 *
 *   const { box, tools } = useBoxTools(title);
 *   <section {...box}><header><h3>{title}</h3>{tools}</header>…</section>
 */
export function useBoxTools(heading: string) {
  const title = plainBoxTitle(heading);
  const ref = useRef<HTMLElement>(null);
  /** Among the boxes around it; null where none can be arranged. */
  const [place, setPlace] = useState<{ isFirst: boolean; isLast: boolean } | null>(null);
  const isFolded = useFolded(title) && place !== null;
  useBoxes((s) => s.orders);

  // What stands beside it may have changed with any render.
  useLayoutEffect(() => {
    const container = boxContainer(ref.current!);
    if (!container) return;
    const boxes = refreshBoxes(container);
    const isFirst = boxes[0] === ref.current;
    const isLast = boxes.at(-1) === ref.current;
    setPlace((now) =>
      now?.isFirst === isFirst && now.isLast === isLast ? now : { isFirst, isLast },
    );
  });

  const tools = place && (
    // One stop for the Tab key; arrow keys go on inside.
    <span className="box-tools" role="toolbar" aria-label={title} onKeyDown={walk}>
      <IconButton
        icon={isFolded ? Plus : Minus}
        label={isFolded ? `Unfold ${title}` : `Fold ${title}`}
        aria-expanded={!isFolded}
        onClick={() => toggleFold(title)}
      />
      {!(place.isFirst && place.isLast) && (
        <>
          <IconButton
            icon={ArrowUp}
            label={`Move ${title} up`}
            tabIndex={-1}
            aria-disabled={place.isFirst} // disabled, it would lose the focus
            onClick={() => void moveBox(ref.current!, -1)}
          />
          <IconButton
            icon={ArrowDown}
            label={`Move ${title} down`}
            tabIndex={-1}
            aria-disabled={place.isLast}
            onClick={() => void moveBox(ref.current!, 1)}
          />
        </>
      )}
    </span>
  );
  return { box: { ref, 'data-box': title, 'data-folded': isFolded || undefined }, tools };
}

function walk(event: KeyboardEvent<HTMLElement>): void {
  const buttons = [...event.currentTarget.querySelectorAll<HTMLElement>('button')];
  const at = buttons.indexOf(document.activeElement as HTMLElement);
  const next = stepByKey(event, at, buttons.length);
  if (next === undefined) return;
  event.preventDefault();
  buttons[next]!.focus();
}
