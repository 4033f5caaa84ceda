import { isTypingTarget } from '@renderer/kit';
import { motionMs } from '@renderer/kit/motion';
import { type PointerEvent, useEffect, useLayoutEffect, useMemo, useRef } from 'react';
import { pageCount, pageInView, windowsOn } from '../arrangement/pages';
import { bottomOf, inPixels } from '../geometry/rect';
import { closeGaps } from '../geometry/tidy';
import { DeskScrollbar } from './DeskScrollbar';
import { PageRow } from './PageRow';
import { goToPage, swipeFrom } from './pages';
import { useCutTexts } from './useCutTexts';
import { LEAST_FOR_PAGE_TABS, useDesk, useDeskStore } from './useDesk';
import { useDeskWheel } from './useDeskWheel';
import { WindowFrame } from './WindowFrame';

/** So much of the visible desk is always free below the lowest window. */
const ROOM_BELOW = 0.5;

/** The desk itself: the windows of the page in view, on a sheet that scrolls. */
export function DeskWindows() {
  const desk = useDeskStore();
  const area = useRef<HTMLDivElement>(null);
  const sheet = useRef<HTMLDivElement>(null);
  const state = useDesk((s) => s.state);
  const size = useDesk((s) => s.size);
  const isFull = useDesk((s) => s.full !== null);
  const page = pageInView(state);
  const windows = useMemo(
    () => (size ? closeGaps(windowsOn(state, page), 0, size) : []),
    [state, page, size],
  );

  useLayoutEffect(() => {
    const measure = () => {
      const { clientWidth: w, clientHeight: h } = area.current!;
      const besideW = (area.current!.closest('.desk-beside')?.clientWidth ?? w) - w;
      const { size, besideW: before, measure } = desk.getState();
      if (w !== size?.w || h !== size.h || besideW !== before) measure({ w, h }, besideW);
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(area.current!);
    return () => observer.disconnect();
  }, [desk]);
  useDeskWheel(area);
  useCutTexts(area);
  usePageKeys(area);
  useSlide(area, sheet, page);

  const onPress = (event: PointerEvent) => {
    if ((event.target as Element).closest('.dw-place')) return;
    desk.setState({ activeId: null });
    if (state.swipe) swipeFrom(desk, event.nativeEvent);
  };
  const lowest = Math.max(1, ...windows.map(bottomOf));
  const hasPageRow = state.swipe && size !== null && size.w < LEAST_FOR_PAGE_TABS;
  return (
    <>
      <div className="desk-view">
        <div
          ref={area}
          className="desk-scroll"
          data-full={isFull || undefined}
          data-grid={state.grid || undefined}
          onPointerDown={onPress}
        >
          {size && (
            <div
              ref={sheet}
              className="desk-sheet"
              style={{ height: Math.round(size.h * (lowest + ROOM_BELOW)) }}
            >
              {windows.map((window) => (
                <WindowFrame key={window.id} window={window} />
              ))}
              <Ghost />
              {windows.length === 0 && (
                <p className="desk-clear">
                  {pageCount(state) > 1
                    ? 'This page is empty. Add window puts a window here, or swipe to another page.'
                    : 'The desk is clear. Add window (top left) puts the map, notes, the party and more back.'}
                </p>
              )}
            </div>
          )}
        </div>
        {!isFull && <DeskScrollbar area={area} />}
      </div>
      {hasPageRow && <PageRow />}
    </>
  );
}

/** Where the window under the hand would come to lie. */
function Ghost() {
  const ghost = useDesk((s) => s.ghost);
  const size = useDesk((s) => s.size)!;
  if (!ghost) return null;
  const { x: left, y: top, w: width, h: height } = inPixels(ghost, size);
  return <div className="dw-ghost" style={{ left, top, width, height }} />;
}

/** The arrow keys turn the pages, while they have nothing else to do. */
function usePageKeys(area: React.RefObject<HTMLElement | null>) {
  const desk = useDeskStore();
  useEffect(() => {
    const onKeyDown = (event: KeyboardEvent) => {
      const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
      const { state, activeId } = desk.getState();
      if (!step || !state.swipe || event.ctrlKey || event.altKey || event.metaKey) return;
      const target = event.target as Element;
      // Where nothing has the focus, the key is for the window that was pressed last.
      const isForWindow =
        target.contains(area.current) && windowsOn(state).some(({ id }) => id === activeId);
      if (isForWindow || target.closest('.dw-place, .layer') || isTypingTarget(event)) return;
      if (event.defaultPrevented) return;
      event.preventDefault();
      goToPage(desk, pageInView(state) + step);
    };
    document.addEventListener('keydown', onKeyDown);
    return () => document.removeEventListener('keydown', onKeyDown);
  }, [desk, area]);
}

/** Another page comes in from the side on which it lies, and is seen from its top. */
function useSlide(
  area: React.RefObject<HTMLElement | null>,
  sheet: React.RefObject<HTMLElement | null>,
  page: number,
) {
  const before = useRef(page);
  useLayoutEffect(() => {
    const from = page > before.current ? 60 : -60;
    if (page === before.current) return;
    before.current = page;
    area.current!.scrollTop = 0;
    sheet.current?.animate(
      [
        { transform: `translateX(${from}px)`, opacity: 0.2 },
        { transform: 'none', opacity: 1 },
      ],
      { duration: motionMs(220), easing: 'ease-out' },
    );
  }, [area, sheet, page]);
}
