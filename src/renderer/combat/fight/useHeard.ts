import { speak } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import type { Combatant } from '@shared/combat/fight/state';
import { useRef } from 'react';

const MOST_LINES = 5;

/** Says what happens, and who was picked by hand, to those who don't see it. */
export function useHeard(log: readonly string[], picked?: Combatant): void {
  const known = useRef(log.length);
  useOnNew(`${log.length} ${log.at(-1)}`, (before) => {
    // A full log stays as long as it is.
    const more = Math.min(MOST_LINES, Math.max(1, log.length - known.current));
    known.current = log.length;
    if (before !== undefined) speak(log.slice(-more).join(' '));
  });
  useOnNew(picked?.id, () => {
    if (picked) speak(`${picked.name}, ${picked.hp} of ${picked.maxHp || '?'} hit points`);
  });
}
