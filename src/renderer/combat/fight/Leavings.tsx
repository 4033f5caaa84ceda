import { listed } from '@shared/basics/listed';
import type { CombatView } from '@shared/combat/fight/fightView';
import { type LeftBehind, leavingsOf } from '@shared/combat/fight/leftBehind';
import type { Combatant } from '@shared/combat/fight/state';
import { Answer } from './Auras';

interface LeavingsProps {
  fight: CombatView;
  one: Combatant;
  /** Only what this action leaves, beside its text. */
  action?: string;
}

/** What a creature's hits leave on somebody for later turns: a press for whoever has it now. */
export function Leavings({ fight: { state, info }, one, action }: LeavingsProps) {
  return leavingsOf(state, one, info)
    .filter(({ left }) => !action || left.name === action)
    .map(({ left, each }) => (
      <div key={left.name} className="aura" title={left.text}>
        <span>
          {!action && <b>{left.name}: </b>}
          {leavingWords(left, one.name)}. Who has it now?
        </span>
        {each.map(({ who, save }) => (
          <span key={who.id} className="aura-on">
            {who.name}
            <Answer one={who} save={save} made={false} label={`${left.name} lies on ${who.name}`} />
          </span>
        ))}
      </div>
    ));
}

/** "Poisoned and 6d6 poison on each turn" */
function leavingWords({ name, damage, conditions, on, once }: LeftBehind, bearer: string): string {
  const turn = `${once ? 'the next' : 'each'} turn${on === 'own' ? ` of ${bearer}` : ''}`;
  return listed([...conditions.filter((one) => one !== name), `${damage} on ${turn}`]);
}
