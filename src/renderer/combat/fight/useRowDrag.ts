import type { PointerEvent } from 'react';
import { useRef } from 'react';
import { changeFight } from './changeFight';

/** So far, a press may still be a click. */
const SLIP_PX = 5;

interface Drag {
  row: HTMLElement;
  fromY: number;
  isMoving: boolean;
}

/** For the list of rows: each can be dragged to another place. A finger takes hold of the picture. */
export function useRowDrag() {
  const drag = useRef<Drag | null>(null);
  const end = ({ currentTarget }: { currentTarget: HTMLElement }) => {
    delete drag.current?.row.dataset.dragged;
    drag.current = null;
    clearMark(currentTarget);
  };
  return {
    onPointerDown: (event: PointerEvent<HTMLElement>) => {
      const pressed = event.target as Element;
      const row = pressed.closest<HTMLElement>('[data-fighter]');
      const isByFinger = event.pointerType !== 'mouse';
      const isHeld = isByFinger ? pressed.closest('.face, .pick-box') : !isOnControl(pressed);
      if (event.button !== 0 || !row || !isHeld) return;
      drag.current = { row, fromY: event.clientY, isMoving: false };
    },
    onPointerMove: (event: PointerEvent<HTMLElement>) => {
      const now = drag.current;
      if (!now) return;
      if (!now.isMoving && Math.abs(event.clientY - now.fromY) < SLIP_PX) return;
      const list = event.currentTarget;
      if (!now.isMoving) {
        list.setPointerCapture(event.pointerId);
        now.row.dataset.dragged = '';
        now.isMoving = true;
      }
      clearMark(list);
      const before = rowAfter(list, event.clientY);
      const mark = before ?? rowsOf(list).at(-1)!;
      mark.dataset.drop = before ? 'above' : 'below';
      // A long list comes along.
      (before?.previousElementSibling ?? mark).scrollIntoView({ block: 'nearest' });
      mark.scrollIntoView({ block: 'nearest' });
    },
    onPointerUp: (event: PointerEvent<HTMLElement>) => {
      const now = drag.current;
      if (!now?.isMoving) {
        drag.current = null;
        return;
      }
      const list = event.currentTarget;
      const before = rowAfter(list, event.clientY)?.dataset.fighter ?? null;
      const id = now.row.dataset.fighter!;
      if (before !== id) void changeFight({ kind: 'place', id, before });
      // The click that follows would pick whoever lies there. A finger makes none.
      list.addEventListener('click', stop, { capture: true, once: true });
      setTimeout(() => list.removeEventListener('click', stop, true));
    },
    onLostPointerCapture: (event: PointerEvent<HTMLElement>) => {
      // What a finger touches holds it at first, and gives it to the list.
      if (event.target === event.currentTarget) end(event);
    },
    onPointerCancel: end,
    onPointerLeave: (event: PointerEvent<HTMLElement>) => {
      if (!drag.current?.isMoving) end(event);
    },
  };
}

export const isOnControl = (pressed: Element): boolean =>
  !!pressed.closest('button, input, select, label, a')?.matches(':not(.who)');

const stop = (event: Event) => event.stopPropagation();

const rowsOf = (list: HTMLElement) => [...list.querySelectorAll<HTMLElement>('[data-fighter]')];

/** The first row whose middle is below the pointer. */
function rowAfter(list: HTMLElement, y: number): HTMLElement | undefined {
  return rowsOf(list).find((row) => {
    const { top, height } = row.getBoundingClientRect();
    return top + height / 2 > y;
  });
}

function clearMark(list: HTMLElement): void {
  for (const row of list.querySelectorAll<HTMLElement>('[data-drop]')) delete row.dataset.drop;
}
