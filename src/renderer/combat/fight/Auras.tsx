import type { CombatView } from '@shared/combat/fight/fightView';
import type { Combatant } from '@shared/combat/fight/state';
import { ownStrikes } from '@shared/combat/fight/strikes';
import { changeFight } from './changeFight';

interface AurasProps {
  fight: CombatView;
  one: Combatant;
}

/** What somebody's fire does to those beside it, on its own turn: a press for each who stands there. */
export function Auras({ fight: { state, info }, one }: AurasProps) {
  return ownStrikes(state, one, info)
    .filter(({ on }) => on.length > 0)
    .map(({ aura, on }) => (
      <p key={aura.name} className="first is-owed" title={aura.text}>
        <span>
          <b>{aura.name}</b>: who is near enough?
        </span>
        {on.map(({ one: victim, save }) => (
          <button
            key={victim.id}
            type="button"
            className="ink-button"
            aria-label={`${aura.name} strikes ${victim.name}`}
            // A second click would strike whoever has come up in its place.
            onClick={({ detail }) => detail < 2 && void changeFight(save.after(false))}
          >
            {victim.name} ·{' '}
            {save.harm?.hit.map(({ amount, type }) => `${amount} ${type}`).join(', ')}
          </button>
        ))}
      </p>
    ));
}
