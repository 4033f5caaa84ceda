import { Icon } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useWindow } from '@renderer/store/useWindow';
import { ChevronRight, Flame } from 'lucide-react';

/** The fight goes on while something is looked up: one touch leads back. */
export function FightOn() {
  const fightId = useWindow((s) => s.info?.fightId);
  return fightId && <Running key={fightId} id={fightId} />;
}

function Running({ id }: { id: string }) {
  const fight = useAnswer('combat:view', { id });
  if (!fight) return null;
  const { round, combatants, turn } = fight.state;
  return (
    <button
      type="button"
      className="phone-fight-on"
      onClick={() => void useWindow.getState().openCombat(id)}
    >
      <Icon icon={Flame} size={18} />
      <span>
        <b>Round {round}</b> {combatants[turn] && `${combatants[turn].name}’s turn`}
      </span>
      <Icon icon={ChevronRight} size={18} />
    </button>
  );
}
