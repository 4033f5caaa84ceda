import { useBoard } from '@renderer/store/useBoard';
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
export function useFocusedCard(): void {
  const canvas = useCanvasStore();
  // The board that the card is wanted on may still be on its way.
  const wanted = useBoard((s) => (s.view!.board.id === s.boardId ? s.focusEntityId : null));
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
    canvas.setState({ lit: null });
    setTimeout(() => canvas.setState({ lit: found.id }), LIGHT_AFTER_MS);
  }, [canvas, wanted, nodeId]);
}
