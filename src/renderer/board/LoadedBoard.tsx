import { useWindow } from '@renderer/store/useWindow';
import { type ReactNode, useEffect } from 'react';

/** Has the window load the board it is on, and shows what draws it as soon as it is there. */
export function LoadedBoard({ children }: { children: ReactNode }) {
  const isLoaded = useWindow((s) => s.view !== null);
  useEffect(() => {
    if (!isLoaded) void useWindow.getState().loadBoard();
  }, [isLoaded]);
  return isLoaded && children;
}
