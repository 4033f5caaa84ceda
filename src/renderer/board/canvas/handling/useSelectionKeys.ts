import { useEffect } from 'react';
import { useCanvasStore } from '../useCanvas';
import { finishLinking } from './linking';
import { KeyMoves } from './moveByKeys';
import { selectNodes } from './selecting';
import { WAYS } from './useCardKeys';

/**
 * What is selected, by keyboard: Space takes the focused card to the others or away from them, and Shift
 * with an arrow key moves them all. While a link is drawn, Enter and Space tie it to the focused card.
 */
export function useSelectionKeys(home: HTMLElement | null): void {
  const canvas = useCanvasStore();
  useEffect(() => {
    if (!home) return;
    const moves = new KeyMoves(canvas);
    const onKeyDown = (event: KeyboardEvent) => {
      const target = event.target as HTMLElement;
      if (event.defaultPrevented || !target.matches('.react-flow__node')) return;
      const { nodes, linking } = canvas.getState();
      const node = nodes.find(({ id }) => id === target.dataset.id);
      if (!node || node.selectable === false) return;

      const way = event.shiftKey && WAYS[event.key];
      if (linking && ['Enter', ' '].includes(event.key)) finishLinking(canvas, node);
      else if (event.key === ' ') {
        const selected = nodes.flatMap((one) => (one.selected && one !== node ? one.id : []));
        const next = node.selected ? selected : [...selected, node.id];
        canvas.setState({ nodes: selectNodes(nodes, next) });
      } else if (way) {
        if (!node.selected) canvas.setState({ nodes: selectNodes(nodes, [node.id]) });
        moves.move(way);
      } else return;
      event.preventDefault();
      event.stopPropagation();
    };
    const onAny = (event: Event) => {
      home.toggleAttribute('data-by-keys', event instanceof KeyboardEvent);
      const isMoving = event instanceof KeyboardEvent && event.shiftKey;
      if (!isMoving) void moves.send();
    };
    home.addEventListener('keydown', onKeyDown, true);
    window.addEventListener('keydown', onAny, true);
    window.addEventListener('pointerdown', onAny, true);
    return () => {
      home.removeEventListener('keydown', onKeyDown, true);
      window.removeEventListener('keydown', onAny, true);
      window.removeEventListener('pointerdown', onAny, true);
      void moves.send();
    };
  }, [canvas, home]);
}
