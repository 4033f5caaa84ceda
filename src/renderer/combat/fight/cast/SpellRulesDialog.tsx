import { CheckBox, Dialog, Field, optionsOf, Select, SettingsForm } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';
import {
  ABILITY_FULL_NAMES,
  type KnownSpellRules,
  type SpellRules,
  TIME_LABELS,
} from '@shared/combat/fight/spellRules';
import { ABILITIES6, CONDITIONS, CREATURE_TYPES, SIZES } from '@shared/combat/fight/words';
import { DAMAGE_TYPES } from '@shared/stats/damageTypes';
import { useState } from 'react';
import { roundsIn } from '../roundsIn';
import { SpellRulesAi } from './SpellRulesAi';

interface SpellRulesDialogProps extends KnownSpellRules {
  name: string;
  /** The spell as the character sheet tells it. */
  text: string;
  onClose: () => void;
}

const PARTS = [
  ['verbal', 'Verbal'],
  ['somatic', 'Somatic'],
  ['material', 'Material'],
  ['concentration', 'Concentration'],
  ['heal', 'Heals'],
] as const;

const EFFECTS = [
  ['halfOnSave', 'Half damage on a save'],
  ['again', 'Each turn ends with a new save'],
  ['noReactions', 'A hit stops its reactions'],
  ['sizeAll', 'Too big: no effect at all (else only part, e.g. a push)'],
  ['together', 'Each damage type has its own dice (else it is one of them)'],
] as const;

const LISTS = [
  ['damage', 'Damage types', DAMAGE_TYPES],
  [
    'conditions',
    'Conditions it gives',
    CONDITIONS.filter((name) => name !== 'Concentrating' && name !== 'Bloodied'),
  ],
  ['types', 'Only these creature types (none ticked: any)', CREATURE_TYPES],
  ['notTypes', 'No effect on these creature types', CREATURE_TYPES],
] as const;

const MOST_CONDITIONS = 6;

const LEVELS = ['0', '1', '2', '3', '4', '5', '6', '7', '8', '9'] as const;
const ATTACKS = { '': 'None', melee: 'Melee', ranged: 'Ranged' } as const;

/** What the checks know of a spell, for everybody in the campaign who casts it. */
export function SpellRulesDialog({
  name,
  text,
  rules,
  source,
  from,
  onClose,
}: SpellRulesDialogProps) {
  // What another window changes of them meanwhile stays.
  const [changed, setChanged] = useState<Partial<SpellRules>>({});
  const draft = { ...rules, ...changed };
  const [typedRounds, setTypedRounds] = useState<string>();
  const rounds = typedRounds ?? String(draft.rounds ?? '');
  const set = (part: Partial<SpellRules>) => setChanged((before) => ({ ...before, ...part }));
  const store = (next: SpellRules | null) => act('spells:setRules', { name, rules: next });
  const isTooMany = draft.conditions.length > MOST_CONDITIONS;
  return (
    <Dialog title={`Rule fields: ${name}`} kind="spell-rules" open wide onClose={onClose}>
      <SettingsForm
        canSave={!isTooMany}
        whyNot={isTooMany ? `Conditions it gives: at most ${MOST_CONDITIONS}.` : undefined}
        needsButton
        onClose={onClose}
        onSave={() => store({ ...draft, rounds: roundsIn(rounds) })}
        reset={
          source === 'yours'
            ? { label: 'Back to the rules or its text', disabled: false, run: () => store(null) }
            : undefined
        }
      >
        <p className="hint">
          What the checks know about this spell, for every caster in this campaign. Now: {from}.
        </p>
        <SpellRulesAi
          name={name}
          text={text}
          onKeep={(read) => {
            setChanged(read);
            setTypedRounds(undefined);
          }}
        />
        <div className="field-pair">
          <Select
            id="spell-level"
            label="Level"
            value={String(draft.level)}
            options={LEVELS.map((value) => ({ value, label: value === '0' ? 'Cantrip' : value }))}
            onChange={(level) => set({ level: Number(level) })}
          />
          <Select
            id="spell-time"
            label="Casting time"
            value={draft.time}
            options={optionsOf(TIME_LABELS)}
            onChange={(time) => set({ time })}
          />
        </div>
        <div className="field-pair">
          <Select
            id="spell-attack"
            label="Spell attack"
            value={draft.attack}
            options={optionsOf(ATTACKS)}
            onChange={(attack) => set({ attack })}
          />
          <Select
            id="spell-save"
            label="Saving throw"
            value={draft.save}
            options={[
              { value: '', label: 'None' },
              ...ABILITIES6.map((value) => ({ value, label: ABILITY_FULL_NAMES[value] })),
            ]}
            onChange={(save) => set({ save })}
          />
        </div>
        <div className="field-pair">
          <Select
            id="spell-size"
            label="Largest size"
            value={draft.maxSize}
            options={[
              { value: '', label: 'Any' },
              ...SIZES.filter((size) => size !== 'Gargantuan').map((value) => ({
                value,
                label: `${value} or smaller`,
              })),
            ]}
            onChange={(maxSize) => set({ maxSize })}
          />
          <Field id="spell-rounds" label="Conditions last (rounds)">
            <input
              id="spell-rounds"
              className="input"
              inputMode="numeric"
              placeholder="until removed"
              maxLength={10}
              value={rounds}
              onChange={({ target }) => setTypedRounds(target.value)}
            />
          </Field>
        </div>
        {[PARTS, EFFECTS].map((flags) => (
          <div
            key={flags[0][0]}
            className={flags === EFFECTS ? 'spell-ticks is-long' : 'spell-ticks'}
          >
            {flags.map(([key, label]) => (
              <CheckBox key={key} checked={draft[key]} onChange={(on) => set({ [key]: on })}>
                {label}
              </CheckBox>
            ))}
          </div>
        ))}
        {LISTS.map(([key, label, names]) => (
          <fieldset key={key} className="spell-ticks">
            <legend className="field-label">{label}</legend>
            {names.map((one) => (
              <CheckBox
                key={one}
                checked={draft[key].includes(one)}
                onChange={(on) => {
                  const others = draft[key].filter((ticked) => ticked !== one);
                  set({ [key]: on ? [...others, one] : others });
                }}
              >
                {one}
              </CheckBox>
            ))}
          </fieldset>
        ))}
        {draft.time === 'reaction' && (
          <Field id="spell-trigger" label="When it is cast (reaction)">
            <input
              id="spell-trigger"
              className="input"
              maxLength={300}
              value={draft.trigger}
              onChange={({ target }) => set({ trigger: target.value })}
            />
          </Field>
        )}
      </SettingsForm>
    </Dialog>
  );
}
