import { useWindow, type WindowState } from '@renderer/store/useWindow';
import { useEffect } from 'react';
import { type BoardNode, cardOf } from '../nodes/boardNodes';
import { type CanvasState, useCanvasStore } from '../useCanvas';
import { selectNodes } from './selecting';

type Selection = WindowState['selection'];

/**
 * Keeps the canvas and the rest of the window at the same selection. The window knows one thing at a
 * time; while several are selected on the canvas, it knows none.
 */
export function useSelection(): void {
  const canvas = useCanvasStore();
  useEffect(() => {
    let known: Selection = null;
    /** Selected by another part of the window, but not on the canvas yet: a new card, say. */
    let awaited: Selection = null;

    const follow = (selection: Selection) => {
      known = selection;
      const shown = select(canvas.getState(), selection);
      awaited = selectionOf(shown) ? null : selection;
      canvas.setState(shown);
    };
    const tell = (shown: CanvasState, before: CanvasState) => {
      if (shown.nodes === before.nodes && shown.selectedStrings === before.selectedStrings) return;
      const selection = selectionOf(shown);
      if (isSame(selection, known)) return;
      if (awaited && !selection) return follow(awaited);
      awaited = null;
      known = selection;
      useWindow.getState().select(selection);
    };

    // Several things that were selected before a look at another screen still are.
    const { selection } = useWindow.getState();
    if (isSame(selectionOf(canvas.getState()), selection)) known = selection;
    else follow(selection);
    const endings = [
      canvas.subscribe(tell),
      useWindow.subscribe(({ selection }) => {
        if (!isSame(selection, known)) follow(selection);
      }),
    ];
    return () => {
      for (const end of endings) end();
    };
  }, [canvas]);
}

type Selectable = Pick<CanvasState, 'nodes' | 'selectedStrings'>;

function selectionOf({ nodes, selectedStrings }: Selectable): Selection {
  const things: Selection[] = nodes.filter((node) => node.selected).map(thingOf);
  for (const id of selectedStrings) things.push({ kind: 'string', id });
  return things.length === 1 ? things[0]! : null;
}

function thingOf(node: BoardNode): Selection {
  const card = cardOf(node);
  return card ? { kind: 'entity', id: card.id } : { kind: 'note', id: node.id };
}

/** Of a card that is shown twice, its first place is selected. Without a change all stays as it is. */
function select(
  { nodes, strings, selectedStrings }: CanvasState,
  selection: Selection,
): Selectable {
  const node = selection && nodes.find((node) => isSame(thingOf(node), selection));
  const string = selection?.kind === 'string' && strings.find(({ id }) => id === selection.id);
  const noStrings = selectedStrings.size === 0 ? selectedStrings : new Set<string>();
  return {
    nodes: selectNodes(nodes, node ? [node.id] : []),
    selectedStrings: string ? new Set([string.id]) : noStrings,
  };
}

const isSame = (a: Selection, b: Selection): boolean => a?.kind === b?.kind && a?.id === b?.id;
