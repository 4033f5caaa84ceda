import { useEffect, useRef } from 'react';

/** A press becomes a drag when the pointer has gone this far. */
const DRAG_PX = 3;

/**
 * With Ctrl (or Cmd) held, a left-button drag moves a view instead of what lies in it: nothing inside
 * the element hears of the drag, or of the click that ends it. A click without a drag is left alone.
 * `onPan` gets the way since its last call.
 */
export function useCtrlPan(
  element: HTMLElement | null,
  onPan: (dx: number, dy: number) => void,
): void {
  const latestOnPan = useRef(onPan);
  latestOnPan.current = onPan;

  useEffect(() => {
    if (!element) return;
    const isPan = ({ button, ctrlKey, metaKey }: MouseEvent) =>
      button === 0 && (ctrlKey || metaKey);
    let endDrag: (() => void) | undefined;

    const keepAway = (event: PointerEvent) => {
      if (isPan(event)) event.stopPropagation();
    };
    const start = (event: MouseEvent) => {
      if (!isPan(event)) return;
      swallow(event);
      let { clientX: x, clientY: y } = event;
      const drag = new AbortController();
      let isMoved = false;
      const onMove = (moved: MouseEvent) => {
        isMoved ||= Math.hypot(moved.clientX - x, moved.clientY - y) >= DRAG_PX;
        if (!isMoved) return;
        latestOnPan.current(moved.clientX - x, moved.clientY - y);
        ({ clientX: x, clientY: y } = moved);
      };
      const onRelease = () => {
        endDrag?.();
        if (!isMoved) return;
        window.addEventListener('click', swallow, { capture: true, once: true });
        // No click follows a drag that ended over something else.
        setTimeout(() => window.removeEventListener('click', swallow, { capture: true }));
      };
      endDrag = () => {
        drag.abort();
        element.classList.remove('is-ctrl-panning');
      };
      element.classList.add('is-ctrl-panning');
      window.addEventListener('mousemove', onMove, { signal: drag.signal });
      window.addEventListener('mouseup', onRelease, { signal: drag.signal });
    };

    element.addEventListener('pointerdown', keepAway, { capture: true });
    element.addEventListener('mousedown', start, { capture: true });
    return () => {
      endDrag?.();
      element.removeEventListener('pointerdown', keepAway, { capture: true });
      element.removeEventListener('mousedown', start, { capture: true });
    };
  }, [element]);
}

function swallow(event: Event): void {
  event.preventDefault();
  event.stopPropagation();
}
