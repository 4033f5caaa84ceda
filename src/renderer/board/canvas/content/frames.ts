import { type Box, boxAround, frameBox } from '../boxes';
import { type BoardNode, itemOf, nodeBox } from '../nodes/boardNodes';
import type { NestingTree } from './nesting';

/** The boxes of all nodes by their id, as they were when a drag began. */
export type StartBoxes = ReadonlyMap<string, Box>;

export const boxesOf = (nodes: readonly BoardNode[]): StartBoxes =>
  new Map(nodes.map((node) => [node.id, nodeBox(node)]));

/**
 * The frame around a building or place and what lies inside it, frames included; without anything inside
 * it is the card alone. `boxOf` knows the cards on the canvas.
 */
export function nestBox(
  id: string,
  tree: NestingTree,
  boxOf: (id: string) => Box | undefined,
): Box | undefined {
  const card = boxOf(id);
  const inner = tree.childrenOf(id).flatMap((child) => nestBox(child, tree, boxOf) ?? []);
  if (inner.length === 0) return card;
  return card ? frameBox(card, inner) : boxAround(inner);
}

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

  const boxWithin = (nestId: string, id: string): Box | undefined => {
    const node = byId.get(id);
    if (!node || id === nestId) return node && nodeBox(node);
    const isLeaving = dragged.has(id) || outwardsTo(nestId, id).some((outer) => dragged.has(outer));
    return isLeaving ? startBoxes?.get(id) : nodeBox(node);
  };
  const outwardsTo = (nestId: string, id: string): string[] => {
    const outer = [...tree.ancestors(id)];
    return outer.slice(0, outer.indexOf(nestId));
  };

  return nodes.map((node) => {
    if (node.type !== 'frame') return node;
    const nestId = itemOf(node.id);
    const box = nestBox(nestId, tree, (id) => boxWithin(nestId, id));
    if (!box) return node;
    const { x, y, w: width, h: height } = box;
    const { position } = node;
    if (position.x === x && position.y === y && node.width === width && node.height === height) {
      return node;
    }
    return { ...node, position: { x, y }, width, height, measured: { width, height } };
  });
}
