import type { Position } from '@shared/shell/schemas';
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

/** How far a thing was moved from where it was laid out, since it was taken up. */
function shiftOf({ position, style }: BoardNode): Position {
  if (!style) return { x: 0, y: 0 };
  return { x: position.x - Number(style.left), y: position.y - Number(style.top) };
}

export function isMoved(node: BoardNode): boolean {
  const { x, y } = shiftOf(node);
  return x !== 0 || y !== 0;
}

/**
 * A card stands where it was laid out, and is transformed only while it is moved from there: with
 * thousands of transforms the browser has to sort all cards again for every frame.
 */
export function movedFromPlace(node: BoardNode): BoardNode {
  if (!isMoved(node)) return node;
  const { x, y } = shiftOf(node);
  const className = node.dragging ? `${node.className ?? ''} is-carried` : node.className;
  const style = { ...node.style, transform: `translate(${x}px, ${y}px)` };
  return { ...node, className, style };
}
