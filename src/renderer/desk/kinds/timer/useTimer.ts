import { useDeskStore } from '@renderer/desk/surface/useDesk';
import { campaignStore } from '@renderer/store/stores';
import { useEffect } from 'react';
import { AT_ZERO, elapsedOf, type TimerRun } from './timerRun';

/** By their windows. They run on, and ring, while another page of the desk or another screen is shown. */
const useRuns = campaignStore<Record<string, TimerRun>>(() => ({}));
const looks = new Map<string, ReturnType<typeof setTimeout>>();

/** Runs until `limit`, where there is one, and then calls `onUp` once. It ends when its window is hidden. */
export function useTimer(windowId: string, limit: number | null, onUp: () => void) {
  const desk = useDeskStore();
  const run = useRuns((runs) => runs[windowId] ?? AT_ZERO);
  const isRunning = run.startedAt !== null;
  const set = (run: TimerRun) => useRuns.setState({ [windowId]: run });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new run has an end of its own
  useEffect(() => waitForEnd(windowId, limit, onUp), [windowId, run, limit, onUp]);
  useEffect(
    () => () => {
      const window = desk.getState().state.wins.find(({ id }) => id === windowId);
      if (window && !window.hidden) return;
      clearTimeout(looks.get(windowId));
      useRuns.setState({ [windowId]: AT_ZERO });
    },
    [desk, windowId],
  );

  const isUp = limit !== null && !isRunning && run.base >= limit;
  return {
    run,
    isRunning,
    isUp,
    reset: () => set(AT_ZERO),
    toggle: () => {
      const now = Date.now();
      if (isRunning) set({ base: elapsedOf(run, now), startedAt: null });
      else set({ base: isUp ? 0 : run.base, startedAt: now });
    },
  };
}

function waitForEnd(windowId: string, limit: number | null, onUp: () => void): void {
  clearTimeout(looks.get(windowId));
  // As it is now: a window that comes back in sight remembers an older one.
  const run = useRuns.getState()[windowId] ?? AT_ZERO;
  if (run.startedAt === null || limit === null) return;
  const left = limit - elapsedOf(run, Date.now());
  if (left <= 0) {
    useRuns.setState({ [windowId]: { base: limit, startedAt: null } });
    onUp();
    return;
  }
  // Not all at once: a computer that slept has lost no time, but its timeouts have.
  const look = () => waitForEnd(windowId, limit, onUp);
  looks.set(windowId, setTimeout(look, Math.min(left, 1000)));
}
