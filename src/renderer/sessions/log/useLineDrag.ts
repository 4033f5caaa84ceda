import { act } from '@renderer/store/useWindow';
import type { DragEvent, KeyboardEvent } from 'react';

/** The line that is being dragged in this window. */
let dragged: string | null = null;

export function startLineDrag(event: DragEvent<HTMLElement>, id: string): void {
  dragged = id;
  event.dataTransfer.setData('text/plain', id);
  event.dataTransfer.effectAllowed = 'move';
  event.dataTransfer.setDragImage(lineOf(event.currentTarget)!, 20, 12);
}

const lineOf = (element: Element) => element.closest<HTMLElement>('[data-line]');

interface Drop {
  line: HTMLElement;
  /** Below the line or above it, whichever half of it is pointed at. */
  side: 'above' | 'below';
}

/** For the list in which lines are dragged: they land in the gap nearest to the pointer. */
export function useLineDrag() {
  return {
    onDragOver: (event: DragEvent<HTMLElement>) => {
      const drop = dropAt(event);
      clearMark(event.currentTarget);
      if (!drop) return;
      event.preventDefault();
      drop.line.dataset.drop = drop.side;
    },
    onDragLeave: ({ currentTarget, relatedTarget }: DragEvent<HTMLElement>) => {
      if (!currentTarget.contains(relatedTarget as Node | null)) clearMark(currentTarget);
    },
    onDragEnd: ({ currentTarget }: DragEvent<HTMLElement>) => {
      dragged = null;
      clearMark(currentTarget);
    },
    onDrop: (event: DragEvent<HTMLElement>) => {
      const drop = dropAt(event);
      clearMark(event.currentTarget);
      if (!drop) return;
      event.preventDefault();
      const { line, side } = drop;
      const after = side === 'below' ? line : nextLine(line, -1);
      move(event.currentTarget, dragged!, after?.dataset.line ?? null);
    },
  };
}

function dropAt({ target, clientY, currentTarget }: DragEvent<HTMLElement>): Drop | null {
  if (!dragged || !currentTarget.querySelector(`[data-line="${dragged}"]`)) return null;
  const line = lineOf(target as Element);
  if (!line) return inGap(target as Element);
  const { top, height } = line.getBoundingClientRect();
  return { line, side: clientY > top + height / 2 ? 'below' : 'above' };
}

/** A gap belongs to the line before it; the first one stands over all lines. */
function inGap(target: Element): Drop | null {
  const gap = target.closest('.gap');
  if (!gap) return null;
  const before = gap.previousElementSibling;
  const line = before
    ? lineOf(before)
    : gap.parentElement!.querySelector<HTMLElement>('[data-line]');
  return line && { line, side: before ? 'below' : 'above' };
}

function clearMark(list: HTMLElement): void {
  for (const line of list.querySelectorAll<HTMLElement>('[data-drop]')) delete line.dataset.drop;
}

/** The line that is shown before or after another one. */
function nextLine(line: HTMLElement, step: 1 | -1): HTMLElement | undefined {
  const lines = [...line.closest('.log-lines')!.querySelectorAll<HTMLElement>('[data-line]')];
  return lines[lines.indexOf(line) + step];
}

export function moveByKey(event: KeyboardEvent<HTMLElement>, id: string): void {
  const step = { ArrowUp: -1, ArrowDown: 1 }[event.key] as 1 | -1 | undefined;
  if (!step) return;
  event.preventDefault();
  const line = lineOf(event.currentTarget)!;
  const neighbour = nextLine(line, step);
  if (!neighbour) return;
  const after = step === 1 ? neighbour : nextLine(neighbour, -1);
  move(line.closest('.log-lines')!, id, after?.dataset.line ?? null);
}

/** A line that is dropped where it stands stays there, without a step to undo. */
function move(list: HTMLElement, id: string, after: string | null): void {
  const line = list.querySelector<HTMLElement>(`[data-line="${id}"]`);
  const before = line && nextLine(line, -1);
  if (after === id || after === (before?.dataset.line ?? null)) return;
  void act('log:move', { id, after });
}
