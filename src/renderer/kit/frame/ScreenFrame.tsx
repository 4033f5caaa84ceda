import { type ScreenKey, screens } from '@renderer/store/screens';
import { useWindow } from '@renderer/store/useWindow';
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { goOnIn } from '../focus';
import { useFrameParts } from './frameParts';

/** The screens of the table: on them it gets dark in the evening. A fight only gets its paper. */
const AT_THE_TABLE: ScreenKey[] = ['desk', 'live'];

/** The frame every screen draws itself in: the rail, and beside it the screen. */
export function ScreenFrame({ children }: { children: ReactNode }) {
  const { phone } = useFrameParts();
  return phone ? <phone.Frame>{children}</phone.Frame> : <DeskFrame>{children}</DeskFrame>;
}

function DeskFrame({ children }: { children: ReactNode }) {
  const screen = useWindow((s) => s.screen);
  const isAtTable = AT_THE_TABLE.includes(screen);
  const { rail, tableLight, isNight } = useFrameParts();
  const column = useRef<HTMLDivElement>(null);
  // What was pressed to come here went with its screen: the Tab key goes on in this one.
  useLayoutEffect(() => goOnIn(column.current!), []);
  return (
    <div
      className="desk-screen"
      data-screen={screen}
      data-night={(isNight && (isAtTable || screen === 'combat')) || undefined}
    >
      {rail}
      {/* biome-ignore lint/a11y/useSemanticElements: a name to be read out on arrival, no fields */}
      <div ref={column} className="frame-col" role="group" aria-label={screens[screen].title}>
        {children}
      </div>
      {isAtTable && tableLight}
    </div>
  );
}
