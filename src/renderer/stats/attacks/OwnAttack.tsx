import { Button, CheckBox, Field, Select, useOnce } from '@renderer/kit';
import { RulesText } from '@renderer/reference/RulesText';
import type { NewAbility } from '@shared/cards/abilities';
import { ownBonuses } from '@shared/stats/attackNumbers';
import { type AttackSpec, abilityFromAttack } from '@shared/stats/attacks';
import { ABILITY_KIND_LABELS, ABILITY_NAMES } from '@shared/stats/statBlocks';
import type { AbilityKind } from '@shared/store/cardTypes';
import { ABILITY_KEYS, type AbilityKey, abilityModifier } from '@shared/store/statBlock';
import { useId } from 'react';
import { useCreature } from '../sheet/useCreature';
import { signed, typedNumber } from '../signed';

const KINDS = (['ACTION', 'BONUS_ACTION', 'REACTION', 'SPELL', 'OTHER'] as const).map((kind) => ({
  value: kind satisfies AbilityKind,
  label: ABILITY_KIND_LABELS[kind],
}));
const ROLLS = [
  { value: 'attack', label: 'Attack roll' },
  { value: 'save', label: 'Saving throw (targets)' },
  { value: 'none', label: 'No roll (damage only)' },
] as const;
const ATTACKS = ['Melee', 'Ranged', 'Melee or Ranged', 'Melee spell', 'Ranged spell'].map(
  (value) => ({ value, label: value }),
);

interface DamageRow {
  dice: string;
  addsAbility: boolean;
  type: string;
}

/** What the form begins with. */
export const NO_ATTACK = {
  name: '',
  kind: 'ACTION' as (typeof KINDS)[number]['value'],
  roll: 'attack' as (typeof ROLLS)[number]['value'],
  uses: 'str' as AbilityKey,
  isProficient: true,
  extra: '0',
  attackType: 'Melee',
  save: 'dex' as AbilityKey,
  reach: 'reach 5 ft.',
  damage: { dice: '1d8', addsAbility: true, type: 'Slashing' } as DamageRow,
  moreDamage: { dice: '', addsAbility: false, type: '' } as DamageRow,
  note: '',
};
type Form = typeof NO_ATTACK;

interface OwnAttackProps {
  form: Form;
  onForm: (form: Form) => void;
  proficiency: number;
  onAdd: (ability: NewAbility) => Promise<unknown>;
  onClose: () => void;
}

/** An attack made up by the game master, with its text and macro as they will be. */
export function OwnAttack({ form, onForm, proficiency, onAdd, onClose }: OwnAttackProps) {
  const { block } = useCreature();
  const id = useId();
  const set = (part: Partial<Form>) => onForm({ ...form, ...part });
  const { name, kind, roll, uses, isProficient, extra, attackType, save, reach, note } = form;

  const extraBonus = typedNumber(extra) ?? 0;
  const way = { uses, isProficient, extra: extraBonus };
  const { roll: bonus, damage } = ownBonuses({ block, proficiency }, way);
  const spec: AttackSpec = {
    name: name.trim() || 'New attack',
    kind,
    toHit: roll === 'attack' ? bonus : null,
    attackType,
    reach: reach.trim(),
    save: roll === 'save' ? { dc: 8 + bonus, ability: ABILITY_NAMES[save] } : null,
    damage: [form.damage, form.moreDamage]
      .filter(({ dice }) => isDice(dice))
      .map(({ dice, addsAbility, type }) => ({
        dice: dice.trim().toLowerCase(),
        bonus: addsAbility ? damage : 0,
        type: type.trim(),
      })),
    note,
  };
  const built = abilityFromAttack(spec);
  const [add, isBusy] = useOnce(() => onAdd(built));
  const withAbility = `add ${ABILITY_NAMES[uses]}${extraBonus === 0 ? '' : ' and extra'}`;
  const abilityChoices = (more: (key: AbilityKey) => string) =>
    ABILITY_KEYS.map((key) => ({ value: key, label: `${ABILITY_NAMES[key]} (${more(key)})` }));
  return (
    <form
      data-nothing-lost
      onSubmit={(event) => {
        event.preventDefault();
        if (name.trim()) void add();
      }}
    >
      <div className="own">
        <div className="own-form">
          <TextInput
            id={`${id}-name`}
            className="wide"
            label="Name"
            placeholder="Chill Touch, Tail Swipe…"
            maxLength={120}
            value={name}
            onChange={(name) => set({ name })}
          />
          <Select
            id={`${id}-kind`}
            label="Kind"
            value={kind}
            options={KINDS}
            onChange={(kind) => set({ kind })}
          />
          <Select
            id={`${id}-roll`}
            label="Roll"
            value={roll}
            options={ROLLS}
            onChange={(roll) => set({ roll })}
          />
          <Select
            id={`${id}-uses`}
            label="Uses"
            value={uses}
            options={abilityChoices((key) => signed(abilityModifier(block[key])))}
            onChange={(uses) => set({ uses })}
          />
          {roll === 'attack' && (
            <Select
              id={`${id}-attack`}
              label="Attack"
              value={attackType}
              options={ATTACKS}
              onChange={(attackType) => set({ attackType })}
            />
          )}
          {roll === 'save' && (
            <Select
              id={`${id}-save`}
              label="Save"
              value={save}
              options={abilityChoices(() => `DC ${8 + bonus}`)}
              onChange={(save) => set({ save })}
            />
          )}
          <TextInput
            id={`${id}-reach`}
            className="wide"
            label="Reach or range"
            placeholder="reach 5 ft. / range 120 ft. / 15-foot Cone"
            maxLength={200}
            value={reach}
            onChange={(reach) => set({ reach })}
          />
          <TextInput
            id={`${id}-extra`}
            label="Extra bonus (magic, feat)"
            maxLength={4}
            value={extra}
            onChange={(extra) => set({ extra })}
          />
          <div className="wide-all">
            <CheckBox checked={isProficient} onChange={(isProficient) => set({ isProficient })}>
              Add proficiency ({signed(proficiency)})
            </CheckBox>
          </div>
          <DamageFields
            id={`${id}-damage`}
            label="Damage"
            withAbility={withAbility}
            row={form.damage}
            onChange={(damage) => set({ damage })}
          />
          <DamageFields
            id={`${id}-more`}
            label="Extra damage"
            withAbility={withAbility}
            row={form.moreDamage}
            onChange={(moreDamage) => set({ moreDamage })}
          />
          <Field id={`${id}-note`} className="wide-all" label="Other effects (optional)">
            <textarea
              id={`${id}-note`}
              className="area"
              rows={2}
              maxLength={2_000}
              placeholder="The target can’t regain hit points until the start of your next turn."
              value={note}
              onChange={(event) => set({ note: event.target.value })}
            />
          </Field>
        </div>
        <output className="own-result">
          <p>
            <b>{built.name}.</b> <RulesText>{built.description}</RulesText>
          </p>
          <p className="mono">{built.macroText}</p>
        </output>
      </div>
      <footer className="cv-dialog-foot">
        <span className="grow" />
        <Button onClick={onClose}>Cancel</Button>
        <Button look="main" submit disabled={!name.trim() || isBusy}>
          Add attack
        </Button>
      </footer>
    </form>
  );
}

const isDice = (text: string) => /^\d+d\d+$/i.test(text.trim());

interface TextInputProps {
  id: string;
  label: string;
  value: string;
  onChange: (text: string) => void;
  className?: string;
  placeholder?: string;
  maxLength: number;
}

function TextInput({ id, label, className, onChange, ...input }: TextInputProps) {
  return (
    <Field id={id} label={label} className={className}>
      <input
        {...input}
        id={id}
        className="input"
        autoComplete="off"
        onChange={(event) => onChange(event.target.value)}
      />
    </Field>
  );
}

interface DamageFieldsProps {
  id: string;
  label: string;
  withAbility: string;
  row: DamageRow;
  onChange: (row: DamageRow) => void;
}

function DamageFields({ id, label, withAbility, row, onChange }: DamageFieldsProps) {
  const isWrong = row.dice.trim() !== '' && !isDice(row.dice);
  return (
    <Field
      id={id}
      className="wide-all"
      label={label}
      problem={
        isWrong &&
        'Only dice count here, such as 2d6. A bonus comes from the tick or the extra bonus.'
      }
    >
      <div className="dice">
        <input
          id={id}
          className="input"
          autoComplete="off"
          placeholder="2d6"
          maxLength={12}
          aria-invalid={isWrong || undefined}
          value={row.dice}
          onChange={(event) => onChange({ ...row, dice: event.target.value })}
        />
        <CheckBox
          checked={row.addsAbility}
          onChange={(addsAbility) => onChange({ ...row, addsAbility })}
        >
          {withAbility}
        </CheckBox>
        <input
          className="input"
          aria-label={`${label}: type`}
          autoComplete="off"
          placeholder="Fire"
          maxLength={60}
          value={row.type}
          onChange={(event) => onChange({ ...row, type: event.target.value })}
        />
      </div>
    </Field>
  );
}
