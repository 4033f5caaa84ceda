import { type BoardState, useBoard } from '@renderer/shell/useBoard';
import { useEffect } from 'react';
import type { BoardNode } from './boardNodes';
import { useCanvasStore } from './useCanvas';

type Selection = BoardState['selection'];

/**
 * Keeps the canvas and the rest of the window at the same selection. The window knows one thing at a
 * time; while several are selected on the canvas, it knows none.
 */
export function useSelection(): void {
  const canvas = useCanvasStore();
  useEffect(() => {
    let told = useBoard.getState().selection;
    const endings = [
      canvas.subscribe(({ nodes }, before) => {
        if (nodes === before.nodes) return;
        const selection = selectionOf(nodes);
        if (isSame(selection, told)) return;
        told = selection;
        useBoard.getState().select(selection);
      }),
      useBoard.subscribe(({ selection }) => {
        if (isSame(selection, told)) return;
        told = selection;
        canvas.setState(({ nodes }) => ({ nodes: select(nodes, selection) }));
      }),
    ];
    return () => {
      for (const end of endings) end();
    };
  }, [canvas]);
}

function selectionOf(nodes: readonly BoardNode[]): Selection {
  const selected = nodes.filter((node) => node.selected);
  const [only] = selected;
  if (!only || selected.length > 1) return null;
  return only.type === 'card'
    ? { kind: 'entity', id: only.data.entity.id }
    : { kind: 'note', id: only.id };
}

/** Selects what another part of the window chose: of a card that is shown twice, its first place. */
function select(nodes: BoardNode[], selection: Selection): BoardNode[] {
  const chosen = nodes.find((node) =>
    isSame(selectionOf([{ ...node, selected: true }]), selection),
  );
  return nodes.map((node) =>
    Boolean(node.selected) === (node === chosen) ? node : { ...node, selected: node === chosen },
  );
}

const isSame = (a: Selection, b: Selection): boolean => a?.kind === b?.kind && a?.id === b?.id;
