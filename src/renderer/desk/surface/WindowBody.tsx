import { Button, WindowBarContext } from '@renderer/kit';
import { Stoppable, type StoppedProps } from '@renderer/kit/frame/Stoppable';
import { useDates } from '@renderer/store/useDates';
import { useCallback, useMemo } from 'react';
import type { DeskWindow } from '../arrangement/deskWindow';
import { useDeskStore } from './useDesk';
import type { BarSlots } from './WindowBar';

/**
 * What a window shows. It is drawn again when what it remembers has changed, or what its dates are
 * called, not when it is moved.
 */
export function WindowBody({ window, slots }: { window: DeskWindow; slots: BarSlots }) {
  const { id, kind: key } = window;
  const desk = useDeskStore();
  const { Body, readFields } = desk.getState().kinds[key];
  const remembered = JSON.stringify(readFields(window));
  const fields = useMemo(() => JSON.parse(remembered), [remembered]);
  const update = useCallback(
    (patch: object) => desk.getState().updateWindow(id, patch),
    [desk, id],
  );
  const dates = useDates();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the dates only tell when
  return useMemo(
    () => (
      <div className="dw-body">
        <WindowBarContext value={slots}>
          <Stoppable Stopped={WindowStopped}>
            <Body fields={fields} update={update} windowId={id} />
          </Stoppable>
        </WindowBarContext>
      </div>
    ),
    [Body, fields, update, id, slots, dates],
  );
}

function WindowStopped({ error, showAgain }: StoppedProps) {
  return (
    <div className="window-stopped" role="alert">
      <b>This window stopped</b>
      <p className="hint">{error.message}</p>
      <Button onClick={showAgain}>Show it again</Button>
    </div>
  );
}
