import { Button, WindowBarContext } from '@renderer/kit';
import { Component, type ReactNode, useCallback, useMemo } from 'react';
import type { DeskWindow } from '../arrangement/deskWindow';
import { useDeskStore } from './useDesk';
import type { BarSlots } from './WindowBar';

/** What a window shows. It is drawn again when what it remembers has changed, not when it is moved. */
export function WindowBody({ window, slots }: { window: DeskWindow; slots: BarSlots }) {
  const { id, kind: key } = window;
  const desk = useDeskStore();
  const { Body, readFields } = desk.getState().kinds[key]!;
  const remembered = JSON.stringify(readFields(window));
  const fields = useMemo(() => JSON.parse(remembered), [remembered]);
  const update = useCallback(
    (patch: object) => desk.getState().updateWindow(id, patch),
    [desk, id],
  );
  return useMemo(
    () => (
      <div className="dw-body">
        <WindowBarContext value={slots}>
          <WindowStopped>
            <Body fields={fields} update={update} windowId={id} />
          </WindowStopped>
        </WindowBarContext>
      </div>
    ),
    [Body, fields, update, id, slots],
  );
}

/** Keeps the other windows working when one cannot be drawn, and says so in its place. */
class WindowStopped extends Component<{ children: ReactNode }, { error: Error | null }> {
  override state = { error: null };

  static getDerivedStateFromError(error: Error) {
    return { error };
  }

  override render() {
    const { error } = this.state as { error: Error | null };
    if (!error) return this.props.children;
    return (
      <div className="window-stopped" role="alert">
        <b>This window stopped</b>
        <p className="hint">{error.message}</p>
        <Button onClick={() => this.setState({ error: null })}>Show it again</Button>
      </div>
    );
  }
}
