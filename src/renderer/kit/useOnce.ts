import { useRef, useState } from 'react';

type Step<Input extends unknown[]> = (...input: Input) => Promise<unknown>;

/**
 * A step that makes or stores something, and whether it is on its way. Called again before the core
 * has answered, or by the second half of a double click, it does nothing: it would make the thing twice.
 */
export function useOnce<Input extends unknown[]>(step: Step<Input>) {
  const [isBusy, setBusy] = useState(false);
  const startedMs = useRef(Number.NEGATIVE_INFINITY);
  const once = async (...input: Input): Promise<void> => {
    if (isBusy || isSecondHalf(startedMs.current)) return;
    startedMs.current = pressedMs();
    setBusy(true);
    await step(...input).finally(() => setBusy(false));
  };
  return [once, isBusy] as const;
}

/** The same for a step that several parts share. */
export function singly<Input extends unknown[]>(step: Step<Input>) {
  let isBusy = false;
  const start = eachPress(async (...input: Input) => {
    isBusy = true;
    await step(...input).finally(() => {
      isBusy = false;
    });
  });
  return async (...input: Input): Promise<void> => {
    if (!isBusy) await start(...input);
  };
}

/** For a step that is wanted as often as one presses, however slow the core is: only a double click is one press. */
export function eachPress<Input extends unknown[]>(step: Step<Input>) {
  let startedMs = Number.NEGATIVE_INFINITY;
  return async (...input: Input): Promise<void> => {
    if (isSecondHalf(startedMs)) return;
    startedMs = pressedMs();
    await step(...input);
  };
}

/** Who presses again and again, to roll anew, is slower than this or does not mind. */
const DOUBLE_CLICK_MS = 500;

const pressed = () => (globalThis as { event?: Partial<UIEvent> }).event;

/** When the hand pressed: a busy window hears of it later. */
const pressedMs = (): number => pressed()?.timeStamp ?? performance.now();

/** By the second half of a double click the core has often answered the first. */
const isSecondHalf = (startedMs: number): boolean =>
  (pressed()?.detail ?? 0) > 1 && pressedMs() - startedMs < DOUBLE_CLICK_MS;
