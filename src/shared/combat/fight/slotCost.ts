import type { Attributes } from '@shared/cards/cards';
import { type SlotState, spendSlot } from '@shared/stats/spellSlots';
import type { FightChange } from './changes';
import { reactionCost } from './reactions';

/** The spell slot that a change costs the card of whoever makes it; null for none. */
export function slotCost(change: FightChange, slots: SlotState): Attributes | null {
  if (change.kind === 'reaction') {
    return change.level ? orRefused(reactionCost(slots, change.level)) : null;
  }
  const slot = change.kind === 'cast' ? change.cast.slot : null;
  return slot?.isLeft ? orRefused(spendSlot(slots, slot.level, slot.pact)) : null;
}

/** A slot that was there when the dialog showed it can be spent in another window by now. */
function orRefused(cost: Attributes | null): Attributes {
  if (!cost) throw new Error('No spell slot left at that level');
  return cost;
}
