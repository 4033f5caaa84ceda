import { isDialogOpen, isTypingTarget } from '@renderer/kit';
import { type RefObject, useEffect, useRef } from 'react';
import { decide, isTaken, take } from './decide';
import { useReview } from './reviewStore';
import { openItem, useListed, useOpenItem } from './useOpenItem';

const DECISIONS = { n: 'create', m: 'merge', l: 'skip' } as const;

/** The button of a row: it is open already, so Space ticks it. */
const ROW = '.import-go';

/**
 * N, M and L decide and go on to the next one; the arrows only move, and Space ticks. All of that only
 * while the list has the focus: elsewhere they may belong to a word.
 */
export function useReviewKeys(list: RefObject<HTMLElement | null>): void {
  const listed = useListed();
  const { id } = useOpenItem();
  const now = useRef({ listed, id });
  now.current = { listed, id };
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const { listed, id } = now.current;
      const focused = event.target as Element;
      const isMeant = list.current?.contains(focused) && !isDialogOpen();
      if (!isMeant || !id || event.defaultPrevented || isTypingTarget(event)) return;
      if (event.ctrlKey || event.metaKey || event.altKey) return;
      const { part } = useReview.getState();
      const go = (step: number) => {
        const next = listed[listed.indexOf(id) + step];
        if (next) openItem(part, next);
      };
      const key = event.key.toLowerCase();
      if (key in DECISIONS) {
        if (event.repeat) return;
        if (decide(part, id, DECISIONS[key as keyof typeof DECISIONS])) go(1);
      } else if (key === 'arrowdown') go(1);
      else if (key === 'arrowup') go(-1);
      else if (key === ' ' && (focused.matches(ROW) || !focused.closest('button, a'))) {
        take(part, id, !isTaken(part, id));
      } else return;
      event.preventDefault();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [list]);
}
