import { leadingNumber } from '@shared/basics/numbers';
import type { SpellRules } from './spellRules';
import type { Combatant, Condition } from './state';

/** What a spell does to the figures of whoever it lies on. */
export const protectionBy = ({
  ac,
  acFrom,
  acLeast,
  resists,
  wards,
}: SpellRules): Pick<Condition, 'ac' | 'acFrom' | 'acLeast' | 'resists' | 'wards'> => ({
  ...(ac !== 0 && { ac }),
  ...(acFrom !== null && { acFrom }),
  ...(acLeast !== null && { acLeast }),
  ...(resists.length > 0 && { resists: [...resists] }),
  ...(wards && { wards }),
});

/** With the armour class that the spells on it make of its own. Of two alike, one counts. */
export function withArmorNow<Armed extends Pick<Combatant, 'ac' | 'conditions'>>(
  one: Armed,
  dexterity = 0,
): Armed {
  const own = leadingNumber(one.ac);
  const bySpell = [...new Map(one.conditions.map((known) => [known.name, known])).values()];
  if (own === null || !bySpell.some(({ ac, acFrom, acLeast }) => ac || acFrom || acLeast))
    return one;
  const from = Math.max(0, ...bySpell.map(({ acFrom = 0 }) => acFrom));
  const least = Math.max(0, ...bySpell.map(({ acLeast = 0 }) => acLeast));
  const more = bySpell.reduce((sum, { ac = 0 }) => sum + ac, 0);
  return { ...one, ac: String(Math.max(least, unarmored(own, from, dexterity) + more)) };
}

/** A shield still counts. Who has as much without the spell has it on the sheet already, or wears armour. */
function unarmored(own: number, from: number, dexterity: number): number {
  const bare = 10 + dexterity;
  return from > 0 && own < from + dexterity ? Math.max(own, bare) + from - 10 : own;
}
