import type { MouseEvent as ReactMouseEvent } from 'react';
import { boardMenu } from '../../menus/boardMenu';
import type { MenuTarget } from '../menuTarget';
import type { CanvasStore } from '../useCanvas';

/** Opens the menu of what was right-clicked, in place of the browser's own. */
export function openMenuOn(
  canvas: CanvasStore,
  event: MouseEvent | ReactMouseEvent,
  target: MenuTarget | null,
): void {
  event.preventDefault();
  const items = (target && boardMenu(target, canvas)) ?? [];
  if (items.length > 0) canvas.getState().openMenu(event, items);
}
