import { leadingNumber } from '@shared/basics/numbers';
import type { Combatant } from './state';

/** With the armour class that the spells on it make of its own. Of two alike, one counts. */
export function withArmorNow(one: Combatant): Combatant {
  const own = leadingNumber(one.ac);
  const bySpell = new Map(one.conditions.map(({ name, ac = 0 }) => [name, ac]));
  const more = [...bySpell.values()].reduce((sum, ac) => sum + ac, 0);
  return own === null || more === 0 ? one : { ...one, ac: String(own + more) };
}
