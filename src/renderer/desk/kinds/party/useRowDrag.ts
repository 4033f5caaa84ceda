import { type DragEvent, useState } from 'react';

export interface RowDrag {
  isDragged: boolean;
  /** Another row is being dragged, and can be dropped here. */
  isTarget: boolean;
  onStart: () => void;
  onEnd: () => void;
  onDrop: () => void;
}

/** What a row needs to be dragged, and to have others dropped on it. */
export function useRowDrag(cardId: string, drag: RowDrag | undefined, onStart: () => void) {
  const [isOver, setOver] = useState(false);
  if (!drag) return {};
  const { isDragged, isTarget } = drag;
  return {
    draggable: true,
    'data-drag': isDragged ? 'dragged' : isTarget && isOver ? 'over' : undefined,
    onDragStart: (event: DragEvent<HTMLElement>) => {
      // In a field one marks text.
      const focused = document.activeElement;
      if (focused?.matches('input') && event.currentTarget.contains(focused)) {
        event.preventDefault();
        return;
      }
      event.dataTransfer.effectAllowed = 'move';
      event.dataTransfer.setData('text/x-cv-pc', cardId);
      onStart();
      drag.onStart();
    },
    onDragEnd: drag.onEnd,
    onDragOver: (event: DragEvent) => {
      if (!isTarget) return;
      event.preventDefault();
      setOver(true);
    },
    onDragLeave: () => setOver(false),
    onDrop: (event: DragEvent) => {
      if (!isTarget) return;
      event.preventDefault();
      setOver(false);
      drag.onDrop();
    },
  };
}
