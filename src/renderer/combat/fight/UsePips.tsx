import { Pips } from '@renderer/stats/sheet/Pips';
import type { LimitedUse } from '@shared/combat/fight/creatureTexts';
import { mostUses } from '@shared/combat/fight/limitedUses';
import type { Combatant } from '@shared/combat/fight/state';
import { changeFight } from './changeFight';

const MOST_PIPS = 10;

/** What is used up is ticked where it is read. */
export function UsePips({ one, limit }: { one: Combatant; limit: LimitedUse }) {
  const { key, name, kind } = limit;
  const used = one.used[key] ?? 0;
  const setUsed = (next: (used: number) => number) =>
    changeFight({
      kind: 'used',
      id: one.id,
      key,
      name,
      count: next(used),
      recharge: kind === 'recharge',
    });
  return (
    <Pips
      label={name}
      total={mostUses(one, limit)}
      used={used}
      most={MOST_PIPS}
      onChange={setUsed}
    />
  );
}
