import { Button, CheckBox, Dialog, DialogFoot } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { effectLabel } from '@shared/combat/fight/effects';
import type { CombatView } from '@shared/combat/fight/fightView';
import { changeFight, useFightNow } from './changeFight';

interface EffectReachProps {
  fight: CombatView;
  effectId: string;
  onClose: () => void;
}

/** Who stands in a cloud or a wall: they come and go while it lasts. */
export function EffectReach({ fight: opened, effectId, onClose }: EffectReachProps) {
  const fight = useFightNow(useAnswer('combat:view', { id: opened.id }) ?? opened);
  const { combatants, effects } = fight.state;
  const effect = effects.find(({ id }) => id === effectId);
  return (
    <Dialog title={effect ? `Who is in ${effect.name}?` : 'It has ended'} open onClose={onClose}>
      {effect && <p className="muted">{effectLabel(effect)}</p>}
      {effect && (
        <div className="effect-who">
          {combatants
            .filter(({ id, out }) => !out || effect.ids.includes(id))
            .map(({ id, name }) => (
              <CheckBox
                key={id}
                checked={effect.ids.includes(id)}
                onChange={(on) => void changeFight({ kind: 'inEffect', effectId, who: id, on })}
              >
                {name}
              </CheckBox>
            ))}
        </div>
      )}
      <DialogFoot>
        <Button look="main" onClick={onClose}>
          Close
        </Button>
      </DialogFoot>
    </Dialog>
  );
}
