import { type KeyboardEvent, useLayoutEffect, useRef } from 'react';
import { go } from './go';

/**
 * The days of a view are one stop for the Tab key. Arrow keys choose the day beside, or the same one of
 * another week, also beyond the view, and the focus goes along.
 */
export function useDayKeys(chosen: number, weekLength: number) {
  const view = useRef<HTMLDivElement>(null);
  const isOnWay = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each day that is chosen
  useLayoutEffect(() => {
    if (!isOnWay.current) return;
    isOnWay.current = false;
    view.current!.querySelector<HTMLElement>('[data-day][aria-current]')?.focus();
  }, [chosen]);

  const steps: Partial<Record<string, number>> = {
    ArrowLeft: -1,
    ArrowRight: 1,
    ArrowUp: -weekLength,
    ArrowDown: weekLength,
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const step = steps[event.key];
    const isElsewhere = !(event.target as Element).matches('[data-day]');
    if (!step || isElsewhere || event.ctrlKey || event.altKey || event.metaKey) return;
    event.preventDefault();
    isOnWay.current = true;
    go(chosen + step);
  };
  return { ref: view, onKeyDown };
}

/** For the button of a day. */
export const dayStop = (isChosen: boolean) => ({
  'data-day': true,
  'aria-current': isChosen || undefined,
  tabIndex: isChosen ? 0 : -1,
});
