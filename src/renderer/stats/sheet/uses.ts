import { type LimitedUse, usesOf } from '@shared/store/characters';
import type { Creature } from './useCreature';

interface Named {
  name: string;
}

/**
 * Where an entry of a shown list stands in the newest one. While none came or went, its place counts:
 * it may just have got another name.
 */
export function placeNow(shown: readonly Named[], at: number, newest: readonly Named[]): number {
  const name = shown[at]?.name;
  if (newest.length === shown.length || newest[at]?.name === name) return at;
  return newest.findIndex((entry) => entry.name === name);
}

/** Changes one limited use, or takes it away with null. */
export function changeUse(
  { card, change }: Creature,
  at: number,
  make: (use: LimitedUse) => Partial<LimitedUse> | null,
  label?: (who: string, use: LimitedUse) => string,
): Promise<unknown> {
  return change(({ name, attributes }) => {
    const uses = usesOf(attributes);
    const place = placeNow(usesOf(card.attributes), at, uses);
    const use = uses[place];
    if (!use) return null;
    const part = make(use);
    const next = part && { ...use, ...part };
    if (next) next.used = Math.min(next.used, next.max);
    return {
      attributes: { uses: next ? uses.with(place, next) : uses.toSpliced(place, 1) },
      label: (next && label?.(name, next)) ?? `Edited ${name}: ${use.name}`,
    };
  });
}

/** Ticks a use, or gives it back. */
export const tickUse = (creature: Creature, at: number, next: (used: number) => number) =>
  changeUse(
    creature,
    at,
    ({ used }) => ({ used: next(used) }),
    (who, { name, max, used }) => `${who}’s ${name}: ${max - used} of ${max} left`,
  );
