import { Icon } from '@renderer/kit';
import type { Aura } from '@shared/combat/fight/auras';
import { damageWords } from '@shared/combat/fight/damage';
import type { CombatView } from '@shared/combat/fight/fightView';
import type { OwedSave } from '@shared/combat/fight/owedSaves';
import type { Combatant } from '@shared/combat/fight/state';
import { aurasOn, pathStrikes } from '@shared/combat/fight/strikes';
import { Check, X } from 'lucide-react';
import { useAnswers } from './OwedSaves';

interface AurasProps {
  fight: CombatView;
  one: Combatant;
}

/** The stench and the fire that reach whoever is near, on the turn when they do: a press for each of them. */
export function Auras({ fight: { state, info }, one }: AurasProps) {
  const thorns = pathStrikes(state, one).map((save) => (
    <div key={save.why} className="aura">
      <span>
        <b>{save.words}</b> {save.why}, for each 5 feet it moves there
      </span>
      <span className="aura-on">
        5 feet
        <Answer one={one} save={save} made={false} label={`${one.name} moves 5 feet there`} />
      </span>
    </div>
  ));
  const auras = aurasOn(state, one, info).map(({ aura, each }) => (
    <div key={`${aura.name} ${aura.dc}`} className="aura" title={aura.text}>
      <span>
        <b>{aura.name}</b>, {auraWords(aura)}. {aura.on === 'own' ? 'Who is near?' : 'Near one?'}
      </span>
      {each.map(({ who, save }) => {
        // Those near may be whose aura it is, or whom it strikes.
        const struck = aura.on === 'own' ? who : one;
        const label = `${who.name}, ${aura.name}`;
        return (
          <span key={who.id} className="aura-on">
            {who.name}
            {aura.save && <Answer one={struck} save={save} made label={`${label}: made`} />}
            <Answer one={struck} save={save} made={false} label={`${label}: struck`} />
          </span>
        );
      })}
    </div>
  ));
  return [...thorns, ...auras];
}

/** "CON DC 10 or Poisoned", "13 fire damage" */
function auraWords({ save, dc, hit, conditions }: Aura): string {
  const harm = [
    ...(hit.length > 0 ? [damageWords(hit)] : []),
    ...conditions.map(({ name }) => name),
  ].join(' and ');
  return [save && `${save} DC ${dc}`, harm].filter(Boolean).join(' or ');
}

interface AnswerProps {
  one: Combatant;
  save: OwedSave;
  made: boolean;
  label: string;
}

export function Answer({ one, save, made, label }: AnswerProps) {
  const { wordFor, press } = useAnswers(one, save);
  return (
    <button
      type="button"
      className="save-answer"
      aria-label={label}
      title={wordFor(made)}
      onClick={press(made)}
    >
      <Icon icon={made || save.isLost ? Check : X} size={13} />
    </button>
  );
}
