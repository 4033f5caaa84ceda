import { type LimitedUse, usesOf } from '@shared/store/characters';
import type { Creature } from './useCreature';

/** Changes one limited use, or takes it away with null. It is found again by its place and name. */
export function changeUse(
  { change }: Creature,
  at: number,
  shown: LimitedUse,
  make: (use: LimitedUse) => Partial<LimitedUse> | null,
  label?: (who: string, use: LimitedUse) => string,
): Promise<unknown> {
  return change(({ name, attributes }) => {
    const uses = usesOf(attributes);
    const place = uses[at]?.name === shown.name ? at : uses.findIndex((u) => u.name === shown.name);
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
export const tickUse = (creature: Creature, at: number, use: LimitedUse, used: number) =>
  changeUse(
    creature,
    at,
    use,
    () => ({ used }),
    (who, { name, max }) => `${who}'s ${name}: ${max - used} of ${max} left`,
  );
