import { Button, CheckBox } from '@renderer/kit';
import { formatModifier } from '@shared/basics/numbers';
import { amountIn } from '@shared/combat/fight/amounts';
import type { Outcome } from '@shared/combat/fight/casting';
import type { CombatantInfo, CombatView } from '@shared/combat/fight/fightView';
import { isDying } from '@shared/combat/fight/hints';
import { resistancesLeft } from '@shared/combat/fight/legendaryResistance';
import { conditionRounds, type SpellRules } from '@shared/combat/fight/spellRules';
import type { Combatant } from '@shared/combat/fight/state';
import type { SrdSpell } from '@shared/rulebooks/srd';
import type { DamageType } from '@shared/stats/damageTypes';
import type { AbilityKey } from '@shared/store/statBlock';
import { CastReactions } from './CastReactions';
import { CheckLines } from './CheckLines';
import { type CastDraft, damageTypesOf, type SpellCast } from './spellCast';
import type { SpellTarget, TargetRoll } from './spellTargets';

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

/** In place of harm. */
const HEALED = ['healed', 'Healed'] as const;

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
  const { one, checks, rolls, conditions } = target;
  const { id, name } = one;
  const roll = rolls[0]!.needs;
  const isAttack = roll === 'attack';
  const card = fight.info[one.entityId ?? ''];
  return (
    <div className="cast-target">
      <CheckLines lines={checks} />
      {rolls.map((known, at) => (
        <p key={known.key} className="cast-roll">
          <Roll {...{ rules, one, card, draft, onChange }} roll={known} />
          {at === 0 && rules.amounts !== 'same' && rules.atOnce === 'all' && (
            <OwnAmount {...{ rules, target, draft, onChange }} />
          )}
          {rules.burst.length > 0 && !isAttack && (
            <Button look="link" onClick={() => onChange({ aimedAt: id })}>
              Aim at {name}
            </Button>
          )}
        </p>
      ))}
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
      <CastReactions
        {...{ fight, caster, one, spell, rules, srdSpells }}
        isTarget
        onGuard={(guard) =>
          onChange({
            // A hit that was pressed is asked for anew: it may be a miss now.
            outcomes: guard.ac > 0 ? without(draft.outcomes, id) : draft.outcomes,
            // What lasts is on the target itself.
            ...(!guard.lasts && { guards: { ...draft.guards, [id]: guard } }),
          })
        }
      />
    </div>
  );
}

const without = <T,>(values: Readonly<Record<string, T>>, key: string) =>
  Object.fromEntries(Object.entries(values).filter(([known]) => known !== key));

interface RollProps extends Pick<CastTargetProps, 'draft' | 'onChange'> {
  rules: SpellRules;
  one: Combatant;
  card: CombatantInfo | undefined;
  roll: TargetRoll;
}

/** An attack on somebody, or a save of theirs: typed, or pressed. */
function Roll({ rules, one, card, roll, draft, onChange }: RollProps) {
  const { key, needs, outcome } = roll;
  if (!needs) return null;
  const isAttack = needs === 'attack';
  const afterAttack = isDying(one) ? AFTER_ATTACK_ON_DYING : AFTER_ATTACK;
  const save = isAttack ? undefined : card?.saves?.[rules.save.toLowerCase() as AbilityKey];
  const resists = resistancesLeft(one, card);
  const answers = isAttack ? afterAttack : rules.mercy ? [...AFTER_SAVE, HEALED] : AFTER_SAVE;
  const others = without(draft.outcomes, key);
  const choose = (chosen: Outcome) => onChange({ outcomes: { ...others, [key]: chosen } });
  return (
    <>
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
        aria-label={`${isAttack ? 'Attack roll' : 'Saving throw'} total for ${one.name}`}
        placeholder={isAttack ? 'attack' : 'save'}
        value={draft.rolls[key] ?? ''}
        onChange={({ target: { value } }) =>
          onChange({ rolls: { ...draft.rolls, [key]: value }, outcomes: others })
        }
      />
      {answers.map(([value, label]) => (
        <Button key={value} pressed={outcome === value} onClick={() => choose(value)}>
          {label}
        </Button>
      ))}
      {!isAttack && resists > 0 && (
        <Button
          pressed={outcome === 'resisted'}
          title="It failed, and succeeds by Legendary Resistance"
          onClick={() => choose('resisted')}
        >
          Succeeds · {resists} left
        </Button>
      )}
    </>
  );
}

interface OwnAmountProps extends Pick<CastTargetProps, 'target' | 'draft' | 'onChange'> {
  rules: SpellRules;
}

/** What only this one takes or regains. */
function OwnAmount({ rules, target, draft, onChange }: OwnAmountProps) {
  const { one, amount, type } = target;
  const what = rules.heal ? 'Healing' : 'Damage';
  return (
    <>
      <input
        className="input"
        data-number
        inputMode="numeric"
        maxLength={40}
        aria-label={`${what} for ${one.name}`}
        aria-invalid={!!amount && amountIn(amount) === null}
        placeholder="0"
        title={rules.heal ? undefined : 'Several that hit the same target: 7+9'}
        value={amount}
        onChange={({ target: { value } }) =>
          onChange({ amounts: { ...draft.amounts, [one.id]: value } })
        }
      />
      {rules.amounts === 'eachKind' ? (
        <select
          className="select"
          aria-label={`Damage type for ${one.name}`}
          value={type}
          onChange={({ target: { value } }) =>
            onChange({ types: { ...draft.types, [one.id]: value as DamageType } })
          }
        >
          {damageTypesOf(rules).map((known) => (
            <option key={known}>{known}</option>
          ))}
        </select>
      ) : (
        <span className="muted">{rules.heal ? 'hit points' : `${type} damage`}</span>
      )}
    </>
  );
}
