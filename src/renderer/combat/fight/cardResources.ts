import { slotsOf } from '@renderer/stats/sheet/useCreature';
import { updateFromNewest } from '@renderer/store/editCard';
import { wholeWithin } from '@shared/basics/numbers';
import type { Attributes, EntityView } from '@shared/cards/cards';
import { type SlotState, slotsTotal } from '@shared/stats/spellSlots';

/** What belongs to the card, not to the fight. Each change is made from the card's newest values. */
export const editOnCard = (cardId: string, change: (card: EntityView) => Attributes | null) =>
  updateFromNewest(cardId, (card) => {
    const attributes = change(card);
    return attributes && { attributes };
  });

/** A character's sheet counts it in levels: one more. */
export const addExhaustion = (cardId: string) =>
  updateFromNewest(cardId, ({ name, attributes }) => {
    const exhaustion = Math.min(6, wholeWithin(attributes.exhaustion, 0, 6) + 1);
    return { attributes: { exhaustion }, label: `${name}: exhaustion ${exhaustion}` };
  });

/** The spell slots of each level that has some, then those of Pact Magic. */
export function cardSlots(cardId: string, slots: SlotState) {
  const levels = slotsTotal(slots).flatMap((total, at) => {
    if (total === 0) return [];
    const spend = (used: number) =>
      editOnCard(cardId, (card) => ({ slots_used: slotsOf(card).used.with(at, used) }));
    return [
      { label: `Level ${at + 1}`, total, used: Math.min(slots.used[at]!, total), hint: '', spend },
    ];
  });
  const { count, level, used } = slots.pact;
  if (count === 0) return levels;
  const spend = (next: number) => editOnCard(cardId, () => ({ pact_used: next || null }));
  const hint = 'Back on a short rest';
  return [...levels, { label: `Pact (level ${level})`, total: count, used, hint, spend }];
}
