import { readPref, writePref } from '@renderer/store/preferences/storage';
import { useWindow } from '@renderer/store/useWindow';

/** How long "Not now" holds after the last time that the question would have come again. */
const QUIET_MS = 10 * 60_000;

/** A question that one can be spared in a campaign: for now, or on this computer for good. */
function quietAsk(name: string) {
  const key = () => `cv-${name}-never:${useWindow.getState().info?.folder ?? ''}`;
  let quietUntil = 0;
  const quiet = () => {
    quietUntil = Date.now() + QUIET_MS;
  };
  const isOff = () => readPref(key()) === '1';
  return {
    isOff,
    turn(isOn: boolean): void {
      writePref(key(), isOn ? '' : '1');
      if (isOn) quietUntil = 0;
    },
    quiet,
    /** Whether it stays away this time. */
    isQuiet(): boolean {
      if (isOff()) return true;
      if (Date.now() >= quietUntil) return false;
      quiet();
      return true;
    },
  };
}

/** Offers to start a log, once something happened that it would have noted. */
export const offerOfLog = quietAsk('record');
/** Warns that a scene is played while no log runs. */
export const warningOfNoLog = quietAsk('warn');
