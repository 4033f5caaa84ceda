import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { ENTITY_TYPES, type EntityType } from '@shared/store/cardTypes';
import type { PickGroup } from '../pickers/pickRows';

/** Cards for a picker, in a group for each type: "Locations", "NPCs". */
export function groupCards<C extends { type: EntityType; name: string }>(
  cards: readonly C[],
  valueFor: (card: C) => string,
  hintFor?: (card: C) => string,
): PickGroup[] {
  return ENTITY_TYPES.flatMap((type) => {
    const ofType = cards.filter((card) => card.type === type);
    if (ofType.length === 0) return [];
    const items = ofType.map((card) => ({
      value: valueFor(card),
      label: card.name,
      hint: hintFor?.(card),
    }));
    return [{ title: `${TYPE_LABELS[type]}s`, items }];
  });
}
