import { hitIn } from '@shared/combat/fight/amounts';
import { afterDefences, damageOf, halfOf } from '@shared/combat/fight/damage';
import type { CombatantInfo } from '@shared/combat/fight/fightView';
import type { Combatant } from '@shared/combat/fight/state';
import { GROUP, typesFor, usePicks } from './picks';

/** What somebody has left once the typed amount is dealt, resistances counted. */
export function useAfterHit(one: Combatant, card?: CombatantInfo): number {
  const { id, hp, tempHp } = one;
  const key = usePicks(({ group }) => (group.includes(id) ? GROUP : id));
  const typed = usePicks(({ amounts }) => amounts[key]);
  const isHalved = usePicks(({ halved }) => halved.includes(id));
  const types = usePicks(typesFor(key));
  const hit = hitIn(typed, types) ?? [];
  const dealt = damageOf(afterDefences(isHalved ? halfOf(hit) : hit, one, card).hit);
  return Math.max(0, hp - Math.max(0, dealt - tempHp));
}
