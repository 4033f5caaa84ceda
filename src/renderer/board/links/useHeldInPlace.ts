import { type RefObject, useEffect, useRef } from 'react';

/** While it holds, a press anywhere but in this element and in dialogs does nothing but tell. */
export function useHeldInPlace(
  element: RefObject<HTMLElement | null>,
  isHeld: boolean,
  onPress: () => void,
): void {
  const latest = useRef(onPress);
  latest.current = onPress;
  useEffect(() => {
    if (!isHeld) return;
    const stop = (event: Event) => {
      const pressed = event.target as Element;
      if (element.current!.contains(pressed) || pressed.closest('.layer')) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      if (event.type === 'pointerdown') latest.current();
    };
    const kinds = ['pointerdown', 'mousedown', 'contextmenu'];
    for (const kind of kinds) window.addEventListener(kind, stop, true);
    return () => {
      for (const kind of kinds) window.removeEventListener(kind, stop, true);
    };
  }, [element, isHeld]);
}
