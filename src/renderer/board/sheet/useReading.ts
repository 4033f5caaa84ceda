import { goOnIn } from '@renderer/kit';
import { useBoard } from '@renderer/shell/useBoard';
import { type RefObject, useLayoutEffect } from 'react';

/**
 * On the sheet that has the screen, PageDown reads on and Tab leads to the fields. Back leads to
 * where it was left.
 */
export function useReading(page: RefObject<HTMLElement | null>, embedded: boolean): void {
  useLayoutEffect(() => {
    if (embedded) return;
    const sheet = page.current!;
    // In a narrow window the whole layout scrolls, else its column.
    const scrollers = () => [...sheet.querySelectorAll('.sheet-layout, .sheet-main, .fight')];
    for (const part of scrollers()) part.scrollTop = useBoard.getState().sheetScroll;
    goOnIn(sheet.querySelector('.sheet-main, .fight')!);
    return () => {
      const sheetScroll = Math.max(...scrollers().map((part) => part.scrollTop));
      useBoard.setState(({ backStack }) => {
        const left = backStack.at(-1);
        return left?.screen === 'sheet'
          ? { backStack: backStack.with(-1, { ...left, sheetScroll }) }
          : {};
      });
    };
  }, [page, embedded]);
}
