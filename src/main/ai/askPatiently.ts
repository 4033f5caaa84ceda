import { setTimeout as wait } from 'node:timers/promises';
import { AiError } from './aiError';

const SECOND = 1000;
export const MINUTE = 60 * SECOND;

interface Patience {
  signal: AbortSignal;
  /** So long a service that doesn't answer is asked again. */
  longestMs: number;
  /** Hears what is waited for. */
  say: (text: string) => void;
}

/**
 * One of many questions that were agreed to together, such as the parts of a book: nobody looks on and
 * presses "Try again". So what passes by itself is waited out, and an answer of the wrong form is asked
 * for once more. What fails then is the failure of the last try.
 */
export async function askPatiently(
  ask: () => Promise<string>,
  { signal, longestMs, say }: Patience,
  pause: typeof wait = wait,
): Promise<string> {
  let isBroken = false;
  let waitedMs = 0;
  for (;;) {
    try {
      return await ask();
    } catch (failure) {
      if (!(failure instanceof AiError) || signal.aborted) throw failure;
      const { kind, message } = failure;
      if (kind === 'broken' && !isBroken) {
        isBroken = true;
        continue;
      }
      if (kind !== 'passing' || waitedMs >= longestMs) throw failure;
      const ms = Math.min(
        5 * MINUTE,
        15 * SECOND * 2 ** Math.min(4, Math.floor(waitedMs / MINUTE)),
      );
      say(`${message.split('. ')[0]}. Trying again in ${ms / SECOND} seconds…`);
      await pause(ms, undefined, { signal });
      waitedMs += ms;
    }
  }
}
