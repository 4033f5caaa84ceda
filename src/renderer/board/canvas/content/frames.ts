import { type Box, frameBox } from '../boxes';
import { type BoardNode, itemOf, nodeBox } from '../nodes/boardNodes';
import type { NestingTree } from './nesting';

/** The boxes of all nodes by their id, as they were when a drag began. */
export type StartBoxes = ReadonlyMap<string, Box>;

export const boxesOf = (nodes: readonly BoardNode[]): StartBoxes =>
  new Map(nodes.map((node) => [node.id, nodeBox(node)]));

/**
 * Fits every frame around its card and what lies inside. A card that is being dragged out of it
 * counts where it was, so the frame does not stretch after it.
 */
export function fitFrames(
  nodes: BoardNode[],
  tree: NestingTree,
  startBoxes: StartBoxes | null = null,
): BoardNode[] {
  if (!nodes.some(({ type }) => type === 'frame')) return nodes;
  const byId = new Map(nodes.map((node) => [node.id, node]));
  const dragged = new Set(nodes.flatMap(({ id, dragging }) => (dragging ? itemOf(id) : [])));

  const boxWithin = (nestId: string, id: string): Box[] => {
    const node = byId.get(id);
    if (!node) return [];
    const isLeaving = dragged.has(id) || outwardsTo(nestId, id).some((outer) => dragged.has(outer));
    const box = isLeaving ? startBoxes?.get(id) : nodeBox(node);
    return box ? [box] : [];
  };
  const outwardsTo = (nestId: string, id: string): string[] => {
    const outer = [...tree.ancestors(id)];
    return outer.slice(0, outer.indexOf(nestId));
  };

  return nodes.map((node) => {
    if (node.type !== 'frame') return node;
    const nestId = itemOf(node.id);
    const nest = byId.get(nestId);
    if (!nest) return node;
    const inner = tree.descendants(nestId).flatMap((id) => boxWithin(nestId, id));
    const { x, y, w: width, h: height } = frameBox(nodeBox(nest), inner);
    const { position } = node;
    if (position.x === x && position.y === y && node.width === width && node.height === height) {
      return node;
    }
    return { ...node, position: { x, y }, width, height, measured: { width, height } };
  });
}
