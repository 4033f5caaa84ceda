import type { Position } from '@shared/shell/schemas';
import type { BoardNode } from './boardNodes';

/** A card that a menu is about, with its item on this board; a place's name on a map has none. */
export interface MenuCard {
  cardId: string;
  itemId: string | null;
}

/** What was right-clicked. */
export type MenuTarget =
  | ({ on: 'card' } & MenuCard)
  | { on: 'cards'; cards: MenuCard[] }
  | { on: 'note' | 'picture'; itemId: string }
  | { on: 'link'; linkId: string }
  | { on: 'canvas'; point: Position };

/** Of several selected cards, a right-click means them all. */
export function menuTargetOf(node: BoardNode, nodes: readonly BoardNode[]): MenuTarget {
  if (node.type === 'note') return { on: 'note', itemId: node.id };
  const picked = nodes.filter((one) => one.selected).flatMap(menuCard);
  if (node.selected && picked.length > 1) return { on: 'cards', cards: picked };
  return { on: 'card', ...menuCard(node)[0]! };
}

function menuCard(node: BoardNode): MenuCard[] {
  return node.type === 'card' ? [{ cardId: node.data.entity.id, itemId: node.id }] : [];
}
