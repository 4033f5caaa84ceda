import { useEffect, useState } from 'react';
import { cardOf } from '../canvas/nodes/boardNodes';
import { useCanvasStore } from '../canvas/useCanvas';
import type { PeekAnchor } from './CardPeek';

/** The preview of the card under the pointer; a click on the card keeps it open. */
export function usePeek(home: HTMLElement | null) {
  const canvas = useCanvasStore();
  const [peek, setPeek] = useState<PeekAnchor | null>(null);

  useEffect(() => {
    if (!home) return;
    const pointedAt = ({ target }: Event) => {
      const element = (target as Element).closest<HTMLElement>('.react-flow__node');
      const node = canvas.getState().nodes.find(({ id }) => id === element?.dataset.id);
      const card = node && cardOf(node);
      return element && card ? { element, node, card } : null;
    };
    const anchorAt = (element: HTMLElement, cardId: string, isPinned: boolean): PeekAnchor => {
      const { left, top } = home.getBoundingClientRect();
      const { x, y, width: w, height: h } = element.getBoundingClientRect();
      return { cardId, card: { x: x - left, y: y - top, w, h }, isPinned };
    };

    const onPointerOver = (event: PointerEvent) => {
      const pointed = event.buttons === 0 ? pointedAt(event) : null;
      const isThere = (id: string) =>
        canvas.getState().nodes.some((node) => cardOf(node)?.id === id);
      setPeek((now) => {
        const isKept = now?.isPinned && isThere(now.cardId);
        if (isKept || now?.cardId === pointed?.card.id) return now;
        return pointed && anchorAt(pointed.element, pointed.card.id, false);
      });
    };
    const onClick = (event: MouseEvent) => {
      if ((event.target as Element).closest('.card-peek, .nest-btn')) return;
      const pointed = pointedAt(event);
      setPeek((now) => {
        if (!pointed) return null;
        const isLetGo =
          now?.isPinned && (now.cardId === pointed.card.id || pointed.node.type !== 'card');
        return isLetGo ? null : anchorAt(pointed.element, pointed.card.id, true);
      });
    };
    const onPress = ({ target }: PointerEvent) => {
      if (!home.contains(target as Node)) setPeek(null);
    };
    const onKeyDown = ({ key }: KeyboardEvent) => key === 'Escape' && setPeek(null);

    home.addEventListener('pointerover', onPointerOver);
    home.addEventListener('click', onClick);
    document.addEventListener('pointerdown', onPress);
    document.addEventListener('keydown', onKeyDown);
    return () => {
      home.removeEventListener('pointerover', onPointerOver);
      home.removeEventListener('click', onClick);
      document.removeEventListener('pointerdown', onPress);
      document.removeEventListener('keydown', onKeyDown);
    };
  }, [home, canvas]);

  return { peek, close: () => setPeek(null) };
}
