import type { RequestName } from '@shared/requests';
import type { Answered, Input } from './callChannel';
import { act, say, useWindow } from './useWindow';

/** As `act`, for what takes something out of sight: a notice says so, and offers the way back. */
export async function takeAway<Name extends RequestName>(
  channel: Name,
  ...input: Input<Name>
): Promise<Answered<Name> | undefined> {
  const { undo } = useWindow.getState();
  const done = await act(channel, ...input);
  const label = lastStep();
  if (done === undefined || !label) return done;
  const takeBack = () => {
    if (lastStep() === label) void undo();
    else say('Something else was changed since. History brings it back.', true);
  };
  say(label, false, { label: 'Undo', run: takeBack });
  return done;
}

const lastStep = (): string | null | undefined => useWindow.getState().info?.undo.undoLabel;
