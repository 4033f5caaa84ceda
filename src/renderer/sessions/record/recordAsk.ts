import { callChannel } from '@renderer/store/callChannel';
import { readPref, writePref } from '@renderer/store/preferences/storage';
import { useWindow } from '@renderer/store/useWindow';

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
  return line !== null && !isPreparing && !recordAskMuted();
}

/** How long "Not now" holds after the last action that would have asked again. */
const QUIET_MS = 10 * 60_000;
let quietUntil = 0;

const neverKey = (): string => `cv-record-never:${useWindow.getState().info?.folder ?? ''}`;

/** Whether this computer never offers to start a log in this campaign. */
export const recordNever = (): boolean => readPref(neverKey()) === '1';

/** Quiets the offer for now or for good, or lets it come again. Answers whether it stays away. */
export function recordAskMuted(mode?: 'now' | 'never' | 'ask'): boolean {
  if (mode === 'now') quietUntil = Date.now() + QUIET_MS;
  if (mode === 'ask') quietUntil = 0;
  if (mode === 'never' || mode === 'ask') writePref(neverKey(), mode === 'never' ? '1' : '');
  if (mode || recordNever() || Date.now() >= quietUntil) return recordNever();
  quietUntil = Date.now() + QUIET_MS;
  return true;
}
