import { Button, Icon, openDialog, WordButton } from '@renderer/kit';
import { effectLabel } from '@shared/combat/fight/effects';
import type { CombatView } from '@shared/combat/fight/fightView';
import type { Combatant, Effect } from '@shared/combat/fight/state';
import { X } from 'lucide-react';
import { changeFight } from './changeFight';
import { EffectDialog } from './EffectDialog';
import { EffectReach } from './EffectReach';

/** Terrain and spells that act on several, in one line above the rows. */
export function Effects({ fight }: { fight: CombatView }) {
  const { state, status } = fight;
  const { combatants, effects } = state;
  const isOver = status === 'ended';
  if (isOver && effects.length === 0) return null;
  return (
    <section className="fight-effects" aria-label="Terrain and spell effects">
      <span className="caps">Terrain and spell effects</span>
      {effects.map((effect) => (
        <span key={effect.id} className="effect" title={aboutEffect(effect, combatants)}>
          {isOver || effect.scope === 'all' ? (
            effect.name
          ) : (
            <WordButton
              className="effect-name"
              aria-label={`Who is in ${effect.name}?`}
              aria-haspopup="dialog"
              onClick={() =>
                openDialog((close) => (
                  <EffectReach fight={fight} effectId={effect.id} onClose={close} />
                ))
              }
            >
              {effect.name}
            </WordButton>
          )}{' '}
          <i>{shortWords(effect, combatants)}</i>
          {!isOver && (
            <button
              type="button"
              aria-label={`End ${effect.name}`}
              onClick={() => void changeFight({ kind: 'endEffect', id: effect.id })}
            >
              <Icon icon={X} size={12} />
            </button>
          )}
        </span>
      ))}
      {!isOver && (
        <Button
          look="bar"
          title="Strong wind, Spike Growth, a Web…"
          onClick={() => openDialog((close) => <EffectDialog fight={fight} onClose={close} />)}
        >
          Add effect…
        </Button>
      )}
    </section>
  );
}

const touched = ({ ids }: Effect, combatants: readonly Combatant[]) =>
  combatants.filter(({ id }) => ids.includes(id)).map(({ name }) => name);

function shortWords(effect: Effect, combatants: readonly Combatant[]): string {
  const { scope, save, dc, rounds } = effect;
  const names = touched(effect, combatants);
  const some = names.length === 1 ? names[0]! : `${names.length} creatures`;
  return [
    save && `${save} save${dc ? ` DC ${dc}` : ''}`,
    scope === 'all' ? 'everyone' : names.length === 0 ? 'nobody yet' : some,
    rounds && `${rounds} rd`,
  ]
    .filter(Boolean)
    .join(' · ');
}

function aboutEffect(effect: Effect, combatants: readonly Combatant[]): string {
  const names = touched(effect, combatants).join(', ') || 'nobody yet';
  return [
    effectLabel(effect),
    effect.source && `from ${effect.source}`,
    effect.scope === 'all' ? 'everyone' : names,
  ]
    .filter(Boolean)
    .join(' · ');
}
