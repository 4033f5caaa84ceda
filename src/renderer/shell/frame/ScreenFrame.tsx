import type { ReactNode } from 'react';
import { useBoard } from '../useBoard';
import { PopOutRail, Rail } from './Rail';

/** The frame every screen draws itself in: the rail, and beside it the screen. */
export function ScreenFrame({ children }: { children: ReactNode }) {
  const screen = useBoard((s) => s.screen);
  const isPopOut = useBoard((s) => s.windowScreen !== null);
  return (
    <div className="desk-screen" data-screen={screen}>
      {isPopOut ? <PopOutRail /> : <Rail />}
      <div className="frame-col">{children}</div>
    </div>
  );
}
