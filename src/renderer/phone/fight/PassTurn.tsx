import { whoIsNext } from '@renderer/combat/fight/CombatScreen';
import { usePassTurn } from '@renderer/combat/fight/changeFight';
import { EndFightDialog } from '@renderer/combat/fight/EndFightDialog';
import { FighterFace } from '@renderer/combat/fight/FighterFace';
import { pick } from '@renderer/combat/fight/picks';
import { openDialog } from '@renderer/kit';
import { isWon } from '@shared/combat/fight/ending';
import type { CombatView } from '@shared/combat/fight/fightView';

/** The turn passes on, as wide as the thumb reaches. */
export function PassTurn({ fight }: { fight: CombatView }) {
  const [next] = whoIsNext(fight.state);
  const current = fight.state.combatants[fight.state.turn];
  const hasWon = isWon(fight.state);
  const pass = usePassTurn(fight);
  const goOn = () => {
    if (hasWon) openDialog((close) => <EndFightDialog fight={fight} onClose={close} />);
    else void pass('nextTurn');
  };
  return (
    <div className="phone-pass">
      <button type="button" onClick={() => void pass('previousTurn')}>
        Previous
      </button>
      {current && (
        // Whoever has the turn stands above, where no thumb gets to.
        <button
          type="button"
          aria-label={`${current.name}: damage or heal`}
          onClick={() => pick(current.id)}
        >
          <FighterFace card={fight.info[current.entityId ?? '']} width={30} />± HP
        </button>
      )}
      <button type="button" onClick={goOn}>
        <b>{hasWon ? 'End combat…' : 'Next turn'}</b>
        <span>{hasWon ? 'All foes are out' : next?.name}</span>
      </button>
    </div>
  );
}
