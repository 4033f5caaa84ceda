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

/**
 * A card stands where it was laid out, and is transformed only while it is moved from there: with
 * thousands of transforms the browser has to sort all cards again for every frame.
 */
export function movedFromPlace(node: BoardNode): BoardNode {
  if (!node.style) return node;
  const dx = node.position.x - Number(node.style.left);
  const dy = node.position.y - Number(node.style.top);
  if (dx === 0 && dy === 0) return node;
  return { ...node, style: { ...node.style, transform: `translate(${dx}px, ${dy}px)` } };
}
