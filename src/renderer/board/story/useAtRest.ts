import { useEffect, useRef, useState } from 'react';

/**
 * The value, but while a mouse button is down the one before. A card is selected as soon as it is
 * dragged, and what it is dragged to must not move away.
 */
export function useAtRest<T>(value: T): T {
  const [shown, setShown] = useState(value);
  const latest = useRef(value);
  latest.current = value;
  const isPressed = useRef(false);

  useEffect(() => {
    if (!isPressed.current) setShown(value);
  }, [value]);

  useEffect(() => {
    const press = () => {
      isPressed.current = true;
    };
    // First the card is dropped, then the panel may move.
    const release = () =>
      setTimeout(() => {
        isPressed.current = false;
        setShown(latest.current);
      });
    window.addEventListener('pointerdown', press, true);
    window.addEventListener('pointerup', release, true);
    window.addEventListener('pointercancel', release, true);
    return () => {
      window.removeEventListener('pointerdown', press, true);
      window.removeEventListener('pointerup', release, true);
      window.removeEventListener('pointercancel', release, true);
    };
  }, []);
  return shown;
}
