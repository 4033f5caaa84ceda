import type { Box } from '../boxes';

/** Keys go from card to card; the Tab key itself stops at one of them, see useCardKeys. */
const REACHABLE = {
  ariaRole: 'group',
  domAttributes: { tabIndex: -1, 'aria-roledescription': undefined },
} as const;

/** What every node has that can be selected. Its size is known, so the library need not measure it. */
export const placed = ({ x, y, w: width, h: height }: Box) => ({
  position: { x, y },
  width,
  height,
  measured: { width, height },
  ...REACHABLE,
});
