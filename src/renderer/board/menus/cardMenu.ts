import { pictureEntries } from '@renderer/cards/pictures/pictureEntries';
import { addEncounterToPrep } from '@renderer/combat/addEncounterToPrep';
import type { MenuItem } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { useBoard } from '@renderer/store/useBoard';
import { isEncounterCard } from '@shared/store/cardTypes';
import type { MenuCard } from '../canvas/menuTarget';
import { cardOf } from '../canvas/nodes/boardNodes';
import type { CanvasStore } from '../canvas/useCanvas';
import { chooseCardColour } from '../inspector/ColourDialog';
import { openPanel } from '../screen/openPanel';
import { actsEntry, storylinesEntry } from './storyEntries';

export function cardMenu({ cardId: id, itemId }: MenuCard, canvas: CanvasStore): MenuItem[] {
  const { view, act, select, openSheet } = useBoard.getState();
  const card = view!.entities[id]!;
  const item = view!.items.find((item) => item.id === itemId);
  const isResolved = card.status === 'resolved';
  return [
    { label: 'Open sheet', hidden: !isBuilt('sheet'), onClick: () => void openSheet(id) },
    {
      label: 'Add to prep sheet',
      hint: "A Likely scene on the next session's prep sheet",
      hidden: !isEncounterCard(card) || !isBuilt('prep'),
      onClick: () => void addEncounterToPrep(card),
    },
    {
      label: 'New link…',
      hint: 'Then click the card to link it to',
      onClick: () => startLink(id, itemId, canvas),
    },
    {
      label: 'Edit in the panel',
      onClick: () => {
        select({ kind: 'entity', id });
        openPanel('inspector');
      },
    },
    'separator',
    actsEntry([card], ({ id: actId }, on) => void act('act:mark', { entityId: id, actId, on })),
    storylinesEntry([card], ({ storylineId }, on) => {
      const entry = { entityId: id, storylineId };
      if (on) void act('entity:addToStoryline', { ...entry, position: placeOf(item) });
      else void act('entity:removeFromStoryline', entry);
    }),
    {
      label: isResolved ? 'Mark active' : 'Mark resolved',
      onClick: () =>
        void act('entity:setStatus', { id, status: isResolved ? 'active' : 'resolved' }),
    },
    { label: 'Card colour…', onClick: () => chooseCardColour([card]) },
    { label: 'Picture', items: pictureEntries(card) },
    { label: 'Duplicate', onClick: () => void act('entity:duplicate', { id }) },
    {
      label: 'Normal size',
      disabled: !item?.w,
      onClick: () => void act('item:resize', { itemId: itemId!, size: null }),
    },
    'separator',
    {
      label: card.hidden ? 'Unhide' : 'Hide (on every board)',
      onClick: () => void act('board:setHidden', { kind: 'entity', id, hidden: !card.hidden }),
    },
    {
      label: 'Take off this board',
      hint: 'The card stays everywhere else; History puts it back',
      disabled: !item,
      onClick: () => {
        select(null);
        void act('note:setStatus', { itemId: itemId!, status: 'defunct' });
      },
    },
    {
      label: 'Delete (to History)',
      danger: true,
      onClick: () => {
        select(null);
        void act('entity:setStatus', { id, status: 'defunct' });
      },
    },
  ];
}

function startLink(cardId: string, itemId: string | null, canvas: CanvasStore): void {
  const from = canvas
    .getState()
    .nodes.find((node) => node.id === itemId || (!itemId && cardOf(node)?.id === cardId))!;
  canvas.setState({ linking: { fromNodeId: from.id } });
  useBoard.getState().say(`Click the card to link ${cardOf(from)!.name} to (Escape to cancel).`);
}

/** Where a card stands on this board; the board of a storyline that it joins takes the same place. */
export const placeOf = (item: { x: number; y: number } | undefined) =>
  item ? { x: item.x, y: item.y } : { x: 0, y: 0 };
