import { useLayoutEffect, useRef, useState } from 'react';
import { newDeskWindow } from './arrangement/deskWindow';
import type { DeskKindKey } from './kinds/deskKind';
import { deskKinds } from './kinds/deskKinds';
import { BarOverflow } from './surface/BarOverflow';
import { createDesk, DeskContext, useDesk } from './surface/useDesk';
import { useDeskRequests } from './surface/useDeskRequests';
import { makeBarSlots } from './surface/WindowBar';
import { WindowBody } from './surface/WindowBody';

const isDeskKind = (name: string): name is DeskKindKey => Object.hasOwn(deskKinds, name);

/**
 * One window of the desk by itself, such as in a window of its own. It begins as it is on the desk, and
 * what changes here stays here.
 */
export function DeskWindowAlone({ kind }: { kind: string }) {
  if (isDeskKind(kind)) return <OnItsOwnDesk kind={kind} />;
  return <p className="no-campaign">The desk has no such window.</p>;
}

function OnItsOwnDesk({ kind }: { kind: DeskKindKey }) {
  const [desk] = useState(() => deskWith(kind));
  return (
    <DeskContext value={desk}>
      <Alone kind={kind} />
    </DeskContext>
  );
}

function deskWith(kind: DeskKindKey) {
  const desk = createDesk(deskKinds, false);
  const { state } = desk.getState();
  if (!state.wins.some((window) => window.kind === kind)) {
    const wins = [...state.wins, newDeskWindow([], kind, deskKinds[kind])];
    desk.setState({ state: { ...state, wins } });
  }
  return desk;
}

function Alone({ kind }: { kind: DeskKindKey }) {
  const window = useDesk((s) => s.state.wins.find((window) => window.kind === kind)!);
  const [slots] = useState(makeBarSlots);
  const heading = useRef<HTMLHeadingElement>(null);
  useLayoutEffect(() => heading.current!.append(slots.title), [slots]);
  useDeskRequests(kind);
  return (
    <main className={`dw-win dw-alone is-active kind-${kind}`} aria-label="Desk window">
      <header className="dw-bar">
        <h1 ref={heading} className="dw-title">
          <span className="dw-kind">{deskKinds[kind].title}</span>
        </h1>
        <BarOverflow tools={slots.tools} />
      </header>
      <WindowBody window={window} slots={slots} />
    </main>
  );
}
