import { useState } from 'react';

/**
 * A step that makes or stores something, and whether it is on its way. Called again before the core
 * has answered, it does nothing: a second Enter would make the thing twice.
 */
export function useOnce<Input extends unknown[]>(step: (...input: Input) => Promise<unknown>) {
  const [isBusy, setBusy] = useState(false);
  const once = async (...input: Input): Promise<void> => {
    if (isBusy) return;
    setBusy(true);
    await step(...input).finally(() => setBusy(false));
  };
  return [once, isBusy] as const;
}
