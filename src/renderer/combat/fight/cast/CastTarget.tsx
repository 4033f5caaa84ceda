import { Button, CheckBox } from '@renderer/kit';
import { formatModifier } from '@shared/basics/numbers';
import type { Outcome } from '@shared/combat/fight/casting';
import type { CombatView } from '@shared/combat/fight/fightView';
import { isDying } from '@shared/combat/fight/hints';
import { resistancesLeft } from '@shared/combat/fight/legendaryResistance';
import { conditionRounds } from '@shared/combat/fight/spellRules';
import type { Combatant } from '@shared/combat/fight/state';
import type { SrdSpell } from '@shared/rulebooks/srd';
import type { AbilityKey } from '@shared/store/statBlock';
import { CastReactions } from './CastReactions';
import { CheckLines } from './CheckLines';
import { type CastDraft, rollOf, type SpellCast, type SpellTarget } from './spellCast';

interface CastTargetProps {
  fight: CombatView;
  caster: Combatant;
  spell: string;
  cast: SpellCast;
  target: SpellTarget;
  draft: CastDraft;
  srdSpells: readonly SrdSpell[];
  onChange: (part: Partial<CastDraft>) => void;
}

const AFTER_ATTACK: readonly [Outcome, string][] = [
  ['hit', 'Hit'],
  ['miss', 'Miss'],
];
/** At 0 hit points it costs two death saves. */
const AFTER_ATTACK_ON_DYING: typeof AFTER_ATTACK = [['critical', 'Crit'], ...AFTER_ATTACK];
const AFTER_SAVE: readonly [Outcome, string][] = [
  ['failed', 'Failed'],
  ['saved', 'Saved'],
];

/** What the spell does to one target. */
export function CastTarget({
  fight,
  caster,
  spell,
  cast,
  target,
  draft,
  srdSpells,
  onChange,
}: CastTargetProps) {
  const { rules } = cast;
  const { one, checks, outcome, conditions } = target;
  const { id, name } = one;
  const roll = rollOf(rules);
  const isAttack = roll === 'attack';
  const afterAttack = isDying(one) ? AFTER_ATTACK_ON_DYING : AFTER_ATTACK;
  const card = fight.info[one.entityId ?? ''];
  const save = roll === 'save' ? card?.saves?.[rules.save.toLowerCase() as AbilityKey] : undefined;
  const without = <T,>(values: Readonly<Record<string, T>>) =>
    Object.fromEntries(Object.entries(values).filter(([key]) => key !== id));
  const resists = resistancesLeft(one, card);
  return (
    <div className="cast-target">
      <CheckLines lines={checks} />
      {roll && (
        <p className="cast-roll">
          {save !== undefined && (
            <span className="muted">
              {rules.save} {formatModifier(save)}
            </span>
          )}
          <input
            className="input"
            data-number
            inputMode="numeric"
            maxLength={4}
            aria-label={`${isAttack ? 'Attack roll' : 'Saving throw'} total for ${name}`}
            placeholder={isAttack ? 'attack' : 'save'}
            value={draft.rolls[id] ?? ''}
            onChange={({ target: { value } }) =>
              onChange({
                rolls: { ...draft.rolls, [id]: value },
                outcomes: without(draft.outcomes),
              })
            }
          />
          {(isAttack ? afterAttack : AFTER_SAVE).map(([value, label]) => (
            <Button
              key={value}
              pressed={outcome === value}
              onClick={() => onChange({ outcomes: { ...draft.outcomes, [id]: value } })}
            >
              {label}
            </Button>
          ))}
          {!isAttack && resists > 0 && (
            <Button
              pressed={outcome === 'resisted'}
              title="It failed, and succeeds by Legendary Resistance"
              onClick={() => onChange({ outcomes: { ...draft.outcomes, [id]: 'resisted' } })}
            >
              Succeeds · {resists} left
            </Button>
          )}
        </p>
      )}
      {rules.conditions.length > 0 && rules.atOnce !== 'nothing' && (
        <p className="cast-conditions">
          {rules.conditions.map((condition) => {
            const rounds = conditionRounds(rules, condition);
            return (
              <CheckBox
                key={condition}
                checked={conditions.includes(condition)}
                onChange={(on) => {
                  const others = conditions.filter((given) => given !== condition);
                  const next = on ? [...others, condition] : others;
                  onChange({ conditions: { ...draft.conditions, [id]: next } });
                }}
              >
                {condition}
                {rounds && ` (${rounds} rd)`}
              </CheckBox>
            );
          })}
          {roll && <span className="muted">{isAttack ? 'on a hit' : 'on a failed save'}</span>}
        </p>
      )}
      <CastReactions {...{ fight, caster, one, spell, rules, srdSpells }} isTarget />
    </div>
  );
}
