import { ContextMenu, isTypingTarget, type MenuItem } from '@renderer/kit';
import { say } from '@renderer/store/useWindow';
import { type MouseEvent, useLayoutEffect, useRef, useState } from 'react';
import type { DeskWindow } from '../arrangement/deskWindow';
import { pageCount, withWindowOnPage } from '../arrangement/pages';
import { BarOverflow } from './BarOverflow';
import { type DeskStore, useDesk, useDeskStore } from './useDesk';
import { WindowControls } from './WindowControls';

/** Where a window's own title and tools go: they keep their state wherever the bar puts them. */
export interface BarSlots {
  title: HTMLElement;
  tools: HTMLElement;
}

export function makeBarSlots(): BarSlots {
  const [title, tools] = [document.createElement('span'), document.createElement('div')];
  title.className = 'dw-own-title';
  tools.className = 'dw-tools';
  return { title, tools };
}

interface WindowBarProps {
  window: DeskWindow;
  slots: BarSlots;
  isFull: boolean;
  onToggleFull: () => void;
}

export function WindowBar({ window, slots, isFull, onToggleFull }: WindowBarProps) {
  const desk = useDeskStore();
  const { title } = desk.getState().kinds[window.kind];
  const canMove = useDesk((s) => s.state.move) && !isFull;
  const [menu, setMenu] = useState<{ x: number; y: number } | null>(null);
  const heading = useRef<HTMLHeadingElement>(null);
  useLayoutEffect(() => heading.current!.append(slots.title), [slots]);

  const onDoubleClick = ({ target }: MouseEvent) => {
    if (!(target as Element).closest('button, input, textarea, select, a, [role="tab"]')) {
      onToggleFull();
    }
  };
  const onContextMenu = (event: MouseEvent) => {
    if (isTypingTarget(event.target)) return;
    event.preventDefault();
    setMenu({ x: event.clientX, y: event.clientY });
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: its buttons do the same by key
    <header
      className="dw-bar"
      data-moves={canMove || undefined}
      title={barHint(canMove, isFull)}
      onDoubleClick={onDoubleClick}
      onContextMenu={onContextMenu}
    >
      <h2 ref={heading} className="dw-title">
        <span className="dw-kind">{title}</span>
      </h2>
      <BarOverflow tools={slots.tools} />
      <WindowControls id={window.id} title={title} isFull={isFull} onToggleFull={onToggleFull} />
      {menu && (
        <ContextMenu
          {...menu}
          onClose={() => setMenu(null)}
          items={[{ label: 'Move to page', items: pagesFor(window, title, desk) }]}
        />
      )}
    </header>
  );
}

function pagesFor({ id, deskPage = 0 }: DeskWindow, title: string, desk: DeskStore): MenuItem[] {
  const { state, change } = desk.getState();
  const count = pageCount(state);
  const moveTo = (page: number) => {
    change(withWindowOnPage(state, id, page));
    say(`Moved ${title} to page ${page + 1}`);
  };
  return [
    ...Array.from({ length: count }, (_, page) => ({
      label: `Page ${page + 1}`,
      checked: state.swipe && page === deskPage,
      onClick: () => moveTo(page),
    })),
    { label: 'New page', onClick: () => moveTo(count) },
  ];
}

function barHint(canMove: boolean, isFull: boolean): string {
  if (isFull) return 'Double-click to put it back';
  return canMove
    ? 'Drag to move; double-click for full screen; drag past the edge of the desk to open it in a window of its own'
    : 'Double-click for full screen';
}
