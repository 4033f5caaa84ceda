import { Button, openDialog } from '@renderer/kit';
import type { CombatView } from '@shared/combat/fight/fightView';
import type { Combatant } from '@shared/combat/fight/state';
import { CastDialog } from './CastDialog';

export function CastButton({ fight, one }: { fight: CombatView; one: Combatant }) {
  if (fight.status !== 'active') return null;
  return (
    <Button
      onClick={() =>
        openDialog((close) => <CastDialog fight={fight} caster={one} onClose={close} />)
      }
    >
      Cast a spell…
    </Button>
  );
}
