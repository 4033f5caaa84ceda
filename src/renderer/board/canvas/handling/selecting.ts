import type { BoardNode } from '../nodes/boardNodes';
import type { CanvasStore } from '../useCanvas';

/** Selects a string: alone, or in addition to what is selected. */
export function addToSelection(canvas: CanvasStore, stringId: string, isAdded: boolean): void {
  canvas.setState(({ nodes, selectedStrings }) => {
    if (!isAdded) return { nodes: selectNodes(nodes, []), selectedStrings: new Set([stringId]) };
    const strings = new Set(selectedStrings);
    if (!strings.delete(stringId)) strings.add(stringId);
    return { selectedStrings: strings };
  });
}

export function clearSelection(canvas: CanvasStore): void {
  canvas.setState(({ nodes }) => ({ nodes: selectNodes(nodes, []), selectedStrings: new Set() }));
}

/** The nodes with exactly these selected; all others stay the objects they were. */
export function selectNodes(nodes: BoardNode[], ids: readonly string[]): BoardNode[] {
  if (!nodes.some((node) => Boolean(node.selected) !== ids.includes(node.id))) return nodes;
  return nodes.map((node) => {
    const selected = ids.includes(node.id);
    return Boolean(node.selected) === selected ? node : { ...node, selected };
  });
}
