import { cardActions } from '@renderer/cards/cardActions';
import type { MenuItem } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { fieldId } from '@renderer/store/editCard';
import { takeAway } from '@renderer/store/takeAway';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import type { ItemView } from '@shared/board/boards';
import type { EntityView } from '@shared/cards/cards';
import type { MenuCard } from '../canvas/menuTarget';
import { cardOf } from '../canvas/nodes/boardNodes';
import type { CanvasStore } from '../canvas/useCanvas';
import { editInPanel } from '../screen/openPanel';
import { actsEntry, storylinesEntry } from './storyEntries';

export function cardMenu({ cardId: id, itemId }: MenuCard, canvas: CanvasStore): MenuItem[] {
  const { view, select } = useWindow.getState();
  const card = findById(view!.entities, id)!;
  const item = view!.items.find((item) => item.id === itemId);
  const actions = cardActions(card);
  return [
    actions.openSheet,
    actions.addToPrep,
    {
      label: 'New link…',
      hint: 'Then click the card to link it to',
      onClick: () => startLink(id, itemId, canvas),
    },
    {
      label: 'Edit in the panel',
      onClick: () => {
        select({ kind: 'entity', id });
        editInPanel();
        void typeIntoNew(async () => fieldId(id, 'name'));
      },
    },
    'separator',
    actsEntry([card], ({ id: actId }, on) => void act('act:mark', { entityId: id, actId, on })),
    storylinesEntry([card], ({ storylineId }, on) => {
      const entry = { entityId: id, storylineId };
      if (on) void act('entity:addToStoryline', { ...entry, position: placeOf(item) });
      else void act('entity:removeFromStoryline', entry);
    }),
    actions.resolve,
    actions.colour,
    actions.picture,
    { ...actions.duplicate, onClick: () => duplicateHere(card, item) },
    {
      label: 'Normal size',
      disabled: !item?.w,
      onClick: () => void act('item:resize', { itemId: itemId!, size: null }),
    },
    'separator',
    actions.hide,
    {
      label: 'Take off this board',
      hint: 'The card stays everywhere else; History puts it back',
      disabled: !item,
      onClick: () => {
        select(null);
        void takeAway('note:setStatus', { itemId: itemId!, status: 'defunct' });
      },
    },
    actions.toHistory,
  ];
}

/** How far beside the first the copy stands. */
const BESIDE = 40;

/** The copy stands beside the card, also on the board of a storyline, which it then joins. */
function duplicateHere({ id }: EntityView, item: ItemView | undefined): void {
  const { view } = useWindow.getState();
  const { id: boardId, storylineId } = view!.board;
  if (!storylineId || !item) return void act('entity:duplicate', { id });
  const position = { x: item.x + BESIDE, y: item.y + BESIDE };
  void act('board:placeCard', { boardId, entityId: id, position, mode: 'copy' });
}

function startLink(cardId: string, itemId: string | null, canvas: CanvasStore): void {
  const from = canvas
    .getState()
    .nodes.find((node) => node.id === itemId || (!itemId && cardOf(node)?.id === cardId))!;
  canvas.setState({ linking: { fromNodeId: from.id } });
  say(
    `Click the card to link ${cardOf(from)!.name} to, or go there by keys and press Enter (Escape to cancel).`,
  );
}

/** Where a card stands on this board; the board of a storyline that it joins takes the same place. */
export const placeOf = (item: { x: number; y: number } | undefined) =>
  item ? { x: item.x, y: item.y } : { x: 0, y: 0 };
