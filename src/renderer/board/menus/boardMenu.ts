import type { MenuItem } from '@renderer/kit';
import type { MenuTarget } from '../canvas/menuTarget';
import type { CanvasStore } from '../canvas/useCanvas';
import { canvasMenu } from './canvasMenu';
import { cardMenu } from './cardMenu';
import { cardsMenu } from './cardsMenu';
import { noteMenu, pictureMenu } from './itemMenus';
import { linkMenu } from './linkMenu';

/** The menu of what was right-clicked on a board, as things are now. */
export function boardMenu(target: MenuTarget, canvas: CanvasStore): MenuItem[] {
  switch (target.on) {
    case 'card':
      return cardMenu(target, canvas);
    case 'cards':
      return cardsMenu(target.cards);
    case 'note':
      return noteMenu(target.itemId);
    case 'picture':
      return pictureMenu(target.itemId);
    case 'link':
      return linkMenu(target.linkId);
    case 'canvas':
      return canvasMenu(canvas, target.point);
  }
}
