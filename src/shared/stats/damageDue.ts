import { type Attributes, textOf } from '@shared/cards/cards';
import type { EntityType } from '@shared/store/cardTypes';
import { readStatBlock } from '@shared/store/statBlock';
import { isHolding } from './conditions';
import { afterDamage, deathSavesOf, hitPointsOf } from './hitPoints';

/** Of the Constitution save that keeps a spell going. */
export const concentrationDc = (damage: number): number =>
  Math.min(30, Math.max(10, Math.floor(damage / 2)));

export const concentrationWords = (name: string, dc: number): string =>
  `${name} makes a Constitution save, DC ${dc}, to keep concentrating.`;

export const killedWords = (name: string, beyond: number, max: number): string =>
  `${name} dies at once: ${beyond} damage beyond 0 HP, with a maximum of ${max}.`;

/** What damage asks of somebody outside a fight, where nobody keeps count of it. */
export function damageDue(
  { type, name, attributes }: { type: EntityType; name: string; attributes: Attributes },
  damage: number,
): string | null {
  const { current, temp, max } = hitPointsOf(attributes, readStatBlock(attributes.statblock));
  // Who has no hit points written down isn't at 0, and the dead owe nothing.
  if (!max || deathSavesOf(attributes).f === 3) return null;
  // Only characters roll for their lives.
  if (type === 'PC') {
    const beyond = damage - temp - current;
    if (beyond >= max) return killedWords(name, beyond, max);
    if (current <= 0) return `${name} took damage at 0 HP: mark a failed death save.`;
  }
  if (!isHolding(textOf(attributes, 'conditions'))) return null;
  if (afterDamage(current, temp, damage).current > 0) {
    return concentrationWords(name, concentrationDc(damage));
  }
  return `${name} is at 0 HP and stops concentrating.`;
}
