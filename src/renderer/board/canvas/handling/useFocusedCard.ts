import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { say, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { useEffect } from 'react';
import { showType } from '../../preferences/displayMenu';
import { middleOf } from '../boxes';
import { type BoardNode, cardOf, nodeBox } from '../nodes/boardNodes';
import { type CanvasStore, useCanvas, useCanvasStore } from '../useCanvas';
import { selectNodes } from './selecting';

/** After the view has come to rest, the card lights up. */
const LIGHT_AFTER_MS = 350;
/** So long a board that was just opened takes to lay out its cards. */
const LAID_OUT_MS = 150;
/** The places on a map come later. After that, a card isn't on this board. */
const GIVE_UP_MS = 2000;

/** Another part of Corvane can ask for a card: it comes to the middle, selected, and lights up. */
export function useFocusedCard(): void {
  const canvas = useCanvasStore();
  // The board that the card is wanted on may still be on its way.
  const wanted = useWindow((s) => (s.view!.board.id === s.boardId ? s.focusEntityId : null));
  const node = useCanvas((s) =>
    wanted ? s.nodes.find((node) => cardOf(node)?.id === wanted) : undefined,
  );
  const nodeId = node?.id;

  useEffect(() => {
    if (!wanted) return;
    const found = canvas.getState().nodes.find(({ id }) => id === nodeId);
    if (!found) {
      const timers = [
        setTimeout(() => lookBehind(canvas, wanted), LAID_OUT_MS),
        setTimeout(() => giveUp(wanted), GIVE_UP_MS),
      ];
      return () => {
        for (const timer of timers) clearTimeout(timer);
      };
    }
    canvas.setState(({ nodes }) => ({
      nodes: selectNodes(nodes, [found.id]),
      selectedStrings: new Set(),
    }));
    light(canvas, found);
  }, [canvas, wanted, nodeId]);
}

function light(canvas: CanvasStore, node: BoardNode): void {
  useWindow.setState({ focusEntityId: null });
  // A board that was just opened first finds its own view.
  requestAnimationFrame(() => canvas.getState().centreOn(middleOf(nodeBox(node)), 1));
  canvas.setState({ lit: null });
  setTimeout(() => canvas.setState({ lit: node.id }), LIGHT_AFTER_MS);
}

/** The card is on this board, but not to be seen: shows it, what it lies in, or the way to it. */
function lookBehind(canvas: CanvasStore, cardId: string): void {
  const { view, focusEntityId } = useWindow.getState();
  const card = findById(view!.entities, cardId);
  const item = view!.items.find(({ entityId }) => entityId === cardId);
  if (focusEntityId !== cardId || !card || !item) return;
  const { showHidden, hiddenTypes, set } = useBoardPrefs.getState();
  if (hiddenTypes.includes(card.type)) {
    showType(card.type);
    setTimeout(() => lookBehind(canvas, cardId), LAID_OUT_MS);
    return;
  }
  if (card.hidden && !showHidden) {
    useWindow.setState({ focusEntityId: null });
    const run = () => {
      set({ showHidden: true });
      useWindow.setState({ focusEntityId: cardId });
    };
    say(`${card.name} is hidden on every board.`, false, { label: 'Show hidden cards', run });
    return;
  }
  const { tree, nodes } = canvas.getState();
  const around = [...tree.ancestors(item.id)].flatMap(
    (outer) => nodes.find(({ id }) => id === outer) ?? [],
  );
  // The folded building that it lies in has the button to open it.
  if (around[0]) light(canvas, around[0]);
}

function giveUp(cardId: string): void {
  const { view, selection, select, wordLinks } = useWindow.getState();
  useWindow.setState({ focusEntityId: null });
  if (findById(view!.entities, cardId)) return;
  if (selection?.id === cardId) select(null);
  const name = findById(wordLinks?.cards ?? [], cardId)?.name;
  say(
    name
      ? `${name} isn’t on this board. Card › Existing card puts it there.`
      : 'This card is in History, not on the board.',
  );
}
