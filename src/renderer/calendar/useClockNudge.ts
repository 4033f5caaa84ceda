import { storeBeforeLeaving, waitForStored } from '@renderer/store/unsavedTexts';
import { act, useWindow } from '@renderer/store/useWindow';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { NudgeBatcher } from './NudgeBatcher';

const clockMin = () => useWindow.getState().info?.clockMin ?? 0;

/** The campaign clock with step buttons: each press shows at once, and a burst is one request. */
export function useClockNudge(): { shown: number; nudge: (deltaMin: number) => void } {
  const [batcher] = useState(
    () => new NudgeBatcher((minutes) => act('clock:shift', { minutes }), clockMin),
  );
  useEffect(() => {
    const flush = () => waitForStored(batcher.flush().then(() => null));
    const forget = storeBeforeLeaving(flush);
    // Ctrl+Z takes back what was pressed last, not what was done before it.
    const onKeyDown = ({ ctrlKey, metaKey }: KeyboardEvent) => (ctrlKey || metaKey) && flush();
    // Nor does a rest begin before the time that was pressed first. The steps stand beside each other.
    let pressed: Element | null | undefined;
    const onPress = ({ target }: PointerEvent) => {
      const group = (target as Element).closest('button')?.parentElement;
      if (group !== pressed) flush();
      pressed = group;
    };
    window.addEventListener('keydown', onKeyDown, true);
    window.addEventListener('pointerdown', onPress, true);
    return () => {
      window.removeEventListener('keydown', onKeyDown, true);
      window.removeEventListener('pointerdown', onPress, true);
      forget();
      flush();
    };
  }, [batcher]);
  useWindow(clockMin); // The clock can also be moved elsewhere.
  const shown = useSyncExternalStore(batcher.subscribe, batcher.shown);
  return { shown, nudge: (deltaMin) => batcher.nudge(deltaMin) };
}
