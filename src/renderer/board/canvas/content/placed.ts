import type { Box } from '../boxes';
import type { BoardNode } from '../nodes/boardNodes';

/** Keys go from card to card; the Tab key itself stops at one of them, see useCardKeys. */
const REACHABLE = {
  ariaRole: 'group',
  domAttributes: { tabIndex: -1, 'aria-roledescription': undefined },
} as const;

/** What every node has that can be selected. Its size is known, so the library need not measure it. */
export const placed = ({ x, y, w: width, h: height }: Box) => ({
  position: { x, y },
  style: { left: x, top: y, transform: 'none' },
  width,
  height,
  measured: { width, height },
  ...REACHABLE,
});

/** Whether a thing was moved from where it was laid out, since it was taken up. */
export const isMoved = ({ position, style }: BoardNode): boolean =>
  style !== undefined && (position.x !== style.left || position.y !== style.top);

/** What was taken up and is not to be moved after all. */
export const putBack = (node: BoardNode): BoardNode =>
  isMoved(node)
    ? { ...node, position: { x: Number(node.style!.left), y: Number(node.style!.top) } }
    : node;

/**
 * A card stands where it was laid out, and is transformed only while it is moved from there: with
 * thousands of transforms the browser has to sort all cards again for every frame.
 */
export function movedFromPlace(node: BoardNode): BoardNode {
  if (!isMoved(node)) return node;
  const x = node.position.x - Number(node.style!.left);
  const y = node.position.y - Number(node.style!.top);
  const className = node.dragging ? `${node.className ?? ''} is-carried` : node.className;
  const style = { ...node.style, transform: `translate(${x}px, ${y}px)` };
  return { ...node, className, style };
}
