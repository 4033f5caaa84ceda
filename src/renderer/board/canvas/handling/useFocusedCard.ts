import { useBoard } from '@renderer/shell/useBoard';
import { useEffect } from 'react';
import { middleOf } from '../boxes';
import { cardOf, nodeBox } from '../nodes/boardNodes';
import { useCanvas, useCanvasStore } from '../useCanvas';
import { selectNodes } from './selecting';

/** After the view has come to rest, the card lights up. */
const LIGHT_AFTER_MS = 350;
/** A card that isn't on this board is looked for no longer. */
const GIVE_UP_MS = 2000;

/** Another part of Corvane can ask for a card: it comes to the middle, selected, and lights up. */
export function useFocusedCard(home: HTMLElement | null): void {
  const canvas = useCanvasStore();
  const wanted = useBoard((s) => s.focusEntityId);
  const node = useCanvas((s) =>
    wanted ? s.nodes.find((node) => cardOf(node)?.id === wanted) : undefined,
  );
  const nodeId = node?.id;

  useEffect(() => {
    if (!wanted) return;
    const found = canvas.getState().nodes.find(({ id }) => id === nodeId);
    if (!found) {
      const timer = setTimeout(() => useBoard.setState({ focusEntityId: null }), GIVE_UP_MS);
      return () => clearTimeout(timer);
    }
    useBoard.setState({ focusEntityId: null });
    canvas.setState(({ nodes }) => ({
      nodes: selectNodes(nodes, [found.id]),
      selectedStrings: new Set(),
    }));
    // A board that was just opened first finds its own view.
    requestAnimationFrame(() => canvas.getState().centreOn(middleOf(nodeBox(found)), 1));
    setTimeout(() => lightUp(home, found.id), LIGHT_AFTER_MS);
  }, [canvas, wanted, nodeId, home]);
}

function lightUp(home: HTMLElement | null, id: string): void {
  const element = home?.querySelector(`.react-flow__node[data-id="${CSS.escape(id)}"]`);
  if (!element) return;
  element.classList.remove('is-found');
  void element.getBoundingClientRect(); // starts the light again when it is still on
  element.classList.add('is-found');
}
