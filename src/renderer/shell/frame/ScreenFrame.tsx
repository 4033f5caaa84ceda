import { useNight } from '@renderer/calendar/lighting';
import { TableLighting } from '@renderer/calendar/TableLighting';
import { goOnIn } from '@renderer/kit';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import type { ScreenKey } from '../screen';
import { useBoard } from '../useBoard';
import { PopOutRail, Rail } from './Rail';

/** The screens of the table: on them it gets dark in the evening. */
const AT_THE_TABLE: ScreenKey[] = ['desk', 'live'];

/** The frame every screen draws itself in: the rail, and beside it the screen. */
export function ScreenFrame({ children }: { children: ReactNode }) {
  const screen = useBoard((s) => s.screen);
  const isPopOut = useBoard((s) => s.windowScreen !== null);
  const clockMin = useBoard((s) => s.info?.clockMin ?? 0);
  const isAtTable = AT_THE_TABLE.includes(screen);
  const isNight = useNight(clockMin) && isAtTable;
  const column = useRef<HTMLDivElement>(null);
  // What was pressed to come here went with its screen: the Tab key goes on in this one.
  useLayoutEffect(() => goOnIn(column.current!), []);
  return (
    <div className="desk-screen" data-screen={screen} data-night={isNight || undefined}>
      {isPopOut ? <PopOutRail /> : <Rail />}
      <div ref={column} className="frame-col">
        {children}
      </div>
      {isAtTable && <TableLighting minutes={clockMin} />}
    </div>
  );
}
