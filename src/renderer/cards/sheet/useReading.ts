import { goOnIn } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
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
    const { sheetId, sheetScroll } = useWindow.getState();
    for (const part of scrollers()) part.scrollTop = sheetScroll;
    goOnIn(sheet.querySelector('.sheet-main, .fight')!);
    return () => {
      const sheetScroll = Math.max(...scrollers().map((part) => part.scrollTop));
      useWindow.setState(({ backStack }) => {
        const left = backStack.at(-1);
        // Who has gone back from here has left no place of it.
        return left?.screen === 'sheet' && left.sheetId === sheetId
          ? { backStack: backStack.with(-1, { ...left, sheetScroll }) }
          : {};
      });
    };
  }, [page, embedded]);
}
