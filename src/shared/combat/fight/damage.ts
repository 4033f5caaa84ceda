import { listed } from '@shared/basics/listed';
import { DAMAGE_TYPES } from '@shared/stats/damageTypes';
import { averageRoll } from '@shared/stats/dice';
import { z } from 'zod';
import { type Combatant, type Defences, FIGHT_LIMITS } from './state';

/** So much of one kind; "": of any. */
export const DamagePart = z.object({
  amount: z.int().min(0).max(FIGHT_LIMITS.hp),
  type: z.enum(['', ...DAMAGE_TYPES]).default(''),
});
export type DamagePart = z.infer<typeof DamagePart>;

/** One hit, with as many parts as it does kinds of damage: 20 slashing and 6 fire. */
export const Hit = z.array(DamagePart).max(DAMAGE_TYPES.length + 1);
export type Hit = z.infer<typeof Hit>;

export const damageOf = (hit: Hit): number => hit.reduce((sum, { amount }) => sum + amount, 0);

const ROLLED = new RegExp(
  `\\b(\\d+d\\d+|\\d+)(?:\\s*\\+\\s*(\\d+))?(?:\\s+(${DAMAGE_TYPES.join('|')})\\b(?!\\s+or\\b))?`,
  'gi',
);

/** What "3d8 radiant" deals on average. */
export const averageHit = (words: string): Hit =>
  Array.from(words.matchAll(ROLLED), ([, dice = '', bonus = '0', type = '']) => ({
    amount: Math.min(FIGHT_LIMITS.hp, (averageRoll(dice) ?? Number(dice)) + Number(bonus)),
    type: type.toLowerCase() as DamagePart['type'],
  })).slice(0, DAMAGE_TYPES.length);

/** Half of its sum, rounded down: of 11 and 13, which is 24, 12 are left. */
export function halfOf(hit: Hit): Hit {
  let before = 0;
  return hit.map(({ amount, type }) => {
    const after = before + amount;
    const half = Math.floor(after / 2) - Math.floor(before / 2);
    before = after;
    return { amount: half, type };
  });
}

/** "20 slashing and 6 fire damage" */
export const damageWords = (hit: Hit): string =>
  `${listed(hit.map(({ amount, type }) => `${amount} ${type}`.trim()))} damage`;

interface Taken {
  hit: Hit;
  /** "resists fire: 13 → 6" */
  why: string[];
}

/** What is left of a hit. Each part meets the defences against its own kind. */
export function afterDefences(
  hit: Hit,
  { conditions }: Pick<Combatant, 'conditions'>,
  defences?: Pick<Defences, 'immune' | 'resist' | 'vuln'>,
): Taken {
  const isStone = conditions.some(({ name }) => name === 'Petrified');
  const why: string[] = [];
  const left = hit.map(({ amount, type }): DamagePart => {
    const names = (list = '') => type !== '' && new RegExp(`\\b${type}\\b`, 'i').test(list);
    const spell = conditions.find(({ resists = [] }) =>
      resists.some((known) => known === 'all' || known === type),
    );
    const reasons: string[] = [];
    let taken = amount;
    if (names(defences?.immune)) {
      taken = 0;
      reasons.push(`immune to ${type}`);
    } else {
      // First halved, then doubled: 23 become 22.
      if (isStone || spell || names(defences?.resist)) {
        taken = Math.floor(taken / 2);
        reasons.push(isStone ? 'petrified' : (spell?.name ?? `resists ${type}`));
      }
      if (names(defences?.vuln)) {
        taken *= 2;
        reasons.push(`vulnerable to ${type}`);
      }
    }
    if (reasons.length > 0) why.push(`${listed(reasons)}: ${amount} → ${taken}`);
    return { amount: taken, type };
  });
  return { hit: left, why };
}
