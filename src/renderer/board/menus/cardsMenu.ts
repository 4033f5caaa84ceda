import { chooseCardColour } from '@renderer/cards/ColourDialog';
import type { MenuItem } from '@renderer/kit';
import { takeAway } from '@renderer/store/takeAway';
import { act, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import type { EntityView } from '@shared/cards/cards';
import type { BoardChange } from '@shared/cards/requests';
import type { EntityStatus } from '@shared/store/cardTypes';
import type { MenuCard } from '../canvas/menuTarget';
import { placeOf } from './cardMenu';
import { actsEntry, isInAct, storylinesEntry } from './storyEntries';

/** The menu of several selected cards. Whatever it does to them is one undo step. */
export function cardsMenu(selected: readonly MenuCard[]): MenuItem[] {
  const { view, select } = useWindow.getState();
  const items = new Map(view!.items.map((item) => [item.id, item]));
  const placed = new Map(selected.toReversed().map(({ cardId, itemId }) => [cardId, itemId]));
  const cards = [...placed.keys()].map((id) => findById(view!.entities, id)!);
  const here = [...placed.values()].filter((itemId) => itemId !== null);
  const n = cards.length;

  const change = (label: string, ops: BoardChange[], send = act) => {
    if (ops.length > 0) void send('board:many', { label: `${label} (${n} cards)`, ops });
  };
  const markAll = (status: EntityStatus, label: string, send = act) =>
    change(
      label,
      cards.flatMap((card) =>
        card.status === status ? [] : { op: 'status', id: card.id, status },
      ),
      send,
    );
  const hideAll = (hidden: boolean) =>
    change(
      hidden ? 'Hid' : 'Unhid',
      cards.flatMap((card) =>
        card.hidden === hidden ? [] : { op: 'hidden', id: card.id, hidden },
      ),
    );
  const areHidden = cards.every((card) => card.hidden);

  return [
    { label: `${n} cards selected`, disabled: true },
    'separator',
    actsEntry(cards, ({ id: actId, title }, on) => {
      const changed = cards.filter((card) => isInAct(card, actId) !== on);
      change(
        `${on ? 'Put in' : 'Took out of'} act ${title}`,
        changed.map((card) => ({ op: 'act', entityId: card.id, actId, on })),
      );
    }),
    storylinesEntry(cards, ({ name, storylineId }, on) => {
      const changed = cards.filter((card) => card.storylineIds.includes(storylineId) !== on);
      const positionOf = ({ id }: EntityView) => placeOf(items.get(placed.get(id) ?? ''));
      change(
        `${on ? 'Added to' : 'Took off'} ${name}`,
        changed.map((card) => ({
          op: 'storyline',
          entityId: card.id,
          storylineId,
          on,
          position: positionOf(card),
        })),
      );
    }),
    { label: 'Mark active', onClick: () => markAll('active', 'Marked active') },
    { label: 'Mark resolved', onClick: () => markAll('resolved', 'Marked resolved') },
    { label: 'Card colour…', onClick: () => chooseCardColour(cards) },
    'separator',
    { label: areHidden ? 'Unhide' : 'Hide (on every board)', onClick: () => hideAll(!areHidden) },
    {
      label: 'Take off this board',
      hint: 'The cards stay everywhere else; History puts them back',
      disabled: here.length === 0,
      onClick: () => {
        select(null);
        change(
          'Took off this board',
          here.map((itemId) => ({ op: 'takeOff', itemId })),
          takeAway,
        );
      },
    },
    {
      label: `Move ${n} cards to History`,
      danger: true,
      onClick: () => {
        select(null);
        markAll('defunct', 'Moved to History', takeAway);
      },
    },
  ];
}
