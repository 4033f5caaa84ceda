import { useOnce } from '@renderer/kit';
import { campaignStore } from '@renderer/store/stores';
import { act, useWindow } from '@renderer/store/useWindow';
import { applyChange, FightChange, type NewFightChange } from '@shared/combat/fight/changes';
import type { CombatView } from '@shared/combat/fight/fightView';
import type { Combatant, CombatState } from '@shared/combat/fight/state';
import { turnKey } from '@shared/combat/fight/turns';
import { useMemo } from 'react';

/** A change that was asked for, and isn't known to be stored yet. */
interface Sent {
  fightId: string;
  key: string;
  change: FightChange;
}

const useSent = campaignStore<{ sent: readonly Sent[] }>(() => ({ sent: [] }));

/**
 * Changes the fight of this window. It is shown at once, so that the next key already means the one
 * whose turn it is by then.
 */
export async function changeFight(asked: NewFightChange): Promise<unknown> {
  const { combatId } = useWindow.getState();
  const change = FightChange.parse(asked);
  const mine = { fightId: combatId!, key: crypto.randomUUID(), change };
  useSent.setState(({ sent }) => ({ sent: [...sent, mine] }));
  try {
    return await act('combat:change', { id: mine.fightId, change, key: mine.key });
  } finally {
    useSent.setState(({ sent }) => ({ sent: sent.filter((one) => one !== mine) }));
  }
}

/** For buttons: a double click is one turn, else somebody loses theirs. The keys count each press. */
export function usePassTurn({ state }: CombatView) {
  // It doesn't wait for the core: a press that comes later is another turn.
  const [pass] = useOnce(
    async (kind: 'nextTurn' | 'previousTurn') => void changeFight({ kind, from: turnKey(state) }),
  );
  return pass;
}

/** The fight as it is once everything that is on its way has arrived. */
export function useFightNow(fight: CombatView): CombatView {
  const sent = useSent((s) => s.sent);
  return useMemo(() => {
    const { id, done, info, status } = fight;
    const coming = sent.filter((one) => one.fightId === id && !done.includes(one.key));
    if (coming.length === 0 || status === 'ended') return fight;
    const defencesOf = ({ entityId }: Combatant) => info[entityId ?? ''];
    const after = (state: CombatState, { change }: Sent) => {
      try {
        return applyChange(state, change, defencesOf).state;
      } catch {
        return state; // the core will say why
      }
    };
    return { ...fight, state: coming.reduce(after, fight.state) };
  }, [fight, sent]);
}
