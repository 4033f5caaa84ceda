import { callChannel } from '@renderer/store/callChannel';
import { useWindow } from '@renderer/store/useWindow';
import { offerOfLog } from './quietAsks';

/** What happens at the table: after these, a session log may be missing. */
const CLOCK_CHANNELS: ReadonlySet<string> = new Set([
  'clock:shift',
  'clock:set',
  'party:move',
  'party:stop',
  'pc:move',
  'knowledge:set',
  'knowledge:setString',
  'prepItem:done',
  'encounter:run',
  'combat:end',
  'party:rest',
  'party:omen',
]);

/**
 * Whether a request did something that a running log would have noted, and may be asked about. Who
 * prepares only puts the clock right.
 */
export async function missesLog(channel: string): Promise<boolean> {
  if (!CLOCK_CHANNELS.has(channel)) return false;
  const isPreparing = channel.startsWith('clock:') && useWindow.getState().mode === 'prep';
  const line = await callChannel('log:pending').catch(() => null);
  return line !== null && !isPreparing && !offerOfLog.isQuiet();
}
