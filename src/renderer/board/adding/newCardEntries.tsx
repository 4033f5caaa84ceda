import { CardTypeIcon, type MenuItem, openDialog } from '@renderer/kit';
import { useBoard } from '@renderer/shell/useBoard';
import { TYPE_COLOURS, TYPE_LABELS } from '@shared/board/typeLooks';
import type { Position } from '@shared/shell/schemas';
import { ENTITY_TYPES, type EntityType } from '@shared/store/cardTypes';
import type { CanvasStore } from '../canvas/useCanvas';
import { ExistingCardDialog } from '../finders/ExistingCardDialog';
import { newCard, placeCard } from './adding';

/** A new card of any type, or one that the campaign has already. */
export function newCardEntries(canvas: CanvasStore, spot?: Position): MenuItem[] {
  const findCard = (type: EntityType) =>
    openDialog((onClose) => (
      <ExistingCardDialog
        type={type}
        onPick={(id, mode) => void placeCard(canvas, id, mode, spot)}
        onClose={onClose}
      />
    ));
  return [
    ...typeEntries((type) => void newCard(canvas, type, spot)),
    'separator',
    { label: 'Existing card', hint: 'Pick a type, then the card', items: typeEntries(findCard) },
  ];
}

function typeEntries(onPick: (type: EntityType) => void): MenuItem[] {
  const own = useBoard.getState().view!.settings.typeColours;
  return ENTITY_TYPES.map((type) => ({
    label: TYPE_LABELS[type],
    icon: (
      <span className="type-icon" style={{ color: own[type] ?? TYPE_COLOURS[type] }}>
        <CardTypeIcon type={type} />
      </span>
    ),
    onClick: () => onPick(type),
  }));
}
