import { Button, CheckBox, Dialog, DialogFoot, openDialog, Select, useOnce } from '@renderer/kit';
import { srdAttacks, useRulesList } from '@renderer/store/rulesLists';
import { useAnswer } from '@renderer/store/useAnswer';
import { say } from '@renderer/store/useWindow';
import { amountIn } from '@shared/combat/fight/amounts';
import { castNotes, limitChecks } from '@shared/combat/fight/castChecks';
import { type CastableSpell, castableSpells } from '@shared/combat/fight/casting';
import type { CombatView } from '@shared/combat/fight/fightView';
import { type SpellRules, spellRulesSummary } from '@shared/combat/fight/spellRules';
import { sizeNow } from '@shared/combat/fight/splitting';
import type { Combatant } from '@shared/combat/fight/state';
import type { SrdSpell } from '@shared/rulebooks/srd';
import { type FormEvent, Fragment, type KeyboardEvent, useState } from 'react';
import { SpellInfoDialog } from '../../spells/SpellInfoDialog';
import { changeFight } from '../changeFight';
import { pickedTargets } from '../picks';
import { CastReactions } from './CastReactions';
import { CastTarget } from './CastTarget';
import { CheckLines } from './CheckLines';
import { objections, readyCast, undecided } from './readyCast';
import { SpellRulesDialog } from './SpellRulesDialog';
import {
  type CastDraft,
  damageTypesOf,
  figuresOf,
  NOTHING_CHOSEN,
  type Part,
  rolledParts,
  type SpellCast,
  spellCast,
} from './spellCast';
import { leftToDivide, type SpellTarget, spellTargets, sumToDivide } from './spellTargets';

interface CastDialogProps {
  fight: CombatView;
  caster: Combatant;
  onClose: () => void;
}

const NO_SPELLS: readonly SrdSpell[] = [];

/** One combatant casts a spell: what the rules say of it, and what comes of it. */
export function CastDialog({ fight: opened, caster: opener, onClose }: CastDialogProps) {
  // The fight goes on behind the dialog: slots and reactions are spent in other windows, too.
  const fight = useAnswer('combat:view', { id: opened.id }) ?? opened;
  const caster = fight.state.combatants.find(({ id }) => id === opener.id);
  const srdSpells = useRulesList(srdAttacks).list?.spells ?? NO_SPELLS;
  const spells = castableSpells(fight.info[opener.entityId ?? ''], srdSpells);
  return (
    <Dialog title={`${opener.name} casts a spell`} kind="cast" open wide onClose={onClose}>
      {caster && spells.length > 0 && fight.status === 'active' ? (
        <CastForm {...{ fight, caster, spells, srdSpells, onClose }} />
      ) : (
        <>
          <p>
            {caster && fight.status === 'active'
              ? `No spells on ${caster.name}’s sheet or in its Spellcasting text. Add spells on its sheet (Spells tab).`
              : `${opener.name} is no longer in the fight.`}
          </p>
          <DialogFoot>
            <Button autoFocus onClick={onClose}>
              Close
            </Button>
          </DialogFoot>
        </>
      )}
    </Dialog>
  );
}

interface CastFormProps extends CastDialogProps {
  spells: readonly CastableSpell[];
  srdSpells: readonly SrdSpell[];
}

function CastForm({ fight, caster, spells, srdSpells, onClose }: CastFormProps) {
  const [spellName, setSpellName] = useState(spells[0]!.name);
  const [draft, setDraft] = useState<CastDraft>(NOTHING_CHOSEN);
  const [targetIds, setTargetIds] = useState<readonly string[]>(pickedTargets);
  const [typedAmounts, setTypedAmounts] = useState<readonly string[]>([]);
  const [isRulesOpen, setRulesOpen] = useState(false);
  const set = (part: Partial<CastDraft>) => setDraft((before) => ({ ...before, ...part }));

  const spell = spells.find(({ name }) => name === spellName) ?? spells[0]!;
  const cast = spellCast(fight, caster, spell, draft, srdSpells);
  const { told, rules, slots, slot, daily } = cast;
  const combatants = possibleTargets(fight, caster, rules);
  // A spell for its caster alone has no other target.
  const chosen = rules.targets === 0 ? [caster.id] : targetIds;
  const targets = spellTargets(
    fight,
    // In the order in which they were ticked: an attack is for the first one.
    chosen.flatMap((id) => combatants.find((one) => one.id === id) ?? []),
    cast,
    draft,
  );
  const rolled = rolledParts(cast, targets.length > 0);
  const amounts = rolled.map((_, at) => amountIn(typedAmounts[at]));
  const ready = readyCast(spell, cast, targets, amounts);
  const against = objections(cast, targets);
  const damageTypes = damageTypesOf(rules);
  const isKnown = ({ entityId }: Combatant) => !!fight.info[entityId ?? '']?.creatureType;

  const [store, isBusy] = useOnce(async () => {
    if (!ready) return;
    const answer = await changeFight({ kind: 'cast', id: caster.id, cast: ready });
    if (answer === undefined) return;
    say(`${caster.name} cast ${spell.name}.`);
    onClose();
  });
  const submit = (event: FormEvent) => {
    event.preventDefault();
    void store();
  };
  const kinds = cast.types.length === 1 && damageTypes.length > 1 && !isOwnKind(rules) && (
    <select
      className="select"
      aria-label="Type"
      value={cast.types[0]}
      onChange={({ target }) =>
        set({ damageType: damageTypes.find((type) => type === target.value) ?? null })
      }
    >
      {damageTypes.map((type) => (
        <option key={type}>{type}</option>
      ))}
    </select>
  );
  return (
    <>
      <form className="settings-form cast-form" onSubmit={submit} onKeyDown={toNextNumber}>
        <div className="field-pair">
          <Select
            id="cast-spell"
            label="Spell"
            autoFocus
            value={spell.name}
            options={spells.map(({ name }) => ({ value: name, label: name }))}
            onChange={(name) => {
              setSpellName(name);
              setDraft(NOTHING_CHOSEN);
            }}
          />
          {slot && (
            <Select
              id="cast-slot"
              label="Slot"
              value={slot.key}
              options={slots.map(({ key, label, left }) => ({
                value: key,
                label,
                disabled: left === 0,
              }))}
              onChange={(slotKey) => set({ slotKey })}
            />
          )}
          {daily && (
            <p className="cast-daily">
              {daily.left} of {daily.max} {daily.max === 1 ? 'use' : 'uses'} left
            </p>
          )}
        </div>
        <p className="cast-rules">
          <Button look="link" onClick={() => showSpell(spell, cast)}>
            {spell.name}
          </Button>
          :{' '}
          {[
            ...figuresOf(cast, spell),
            spellRulesSummary({ ...rules, level: rules.level && cast.level }),
          ].join(' · ')}{' '}
          ({told.from}){' '}
          <Button look="link" onClick={() => setRulesOpen(true)}>
            Rule fields…
          </Button>
        </p>
        {rules.mind && <p className="cast-rules">{rules.mind}</p>}
        {rules.amounts === 'each' && (
          <p className="cast-rules">Each target has its own damage. Two hits on one are 7+9.</p>
        )}
        <CheckLines lines={[...cast.checks, ...limitChecks(rules, targets.length)]} />
        {/* biome-ignore lint/a11y/useSemanticElements: in a low window, rows run out of a fieldset */}
        <div className="cast-whom" role="group" aria-label="Targets">
          <span className="field-label">Targets</span>
          <div className="cast-targets">
            {combatants
              .filter(
                ({ id, out }) => !out || targetIds.includes(id) || (rules.raises && out === 'down'),
              )
              .map((one) => {
                const target = targets.find((chosen) => chosen.one === one);
                return (
                  <div key={one.id} data-row className={target && 'is-target'}>
                    <CheckBox
                      checked={!!target}
                      onChange={(on) =>
                        setTargetIds((ids) =>
                          on ? [...ids, one.id] : ids.filter((id) => id !== one.id),
                        )
                      }
                    >
                      <b>{one.name}</b> <span className="muted">{figures(fight, one)}</span>
                    </CheckBox>
                    {target && (
                      <CastTarget
                        {...{ fight, caster, cast, target, draft, srdSpells }}
                        spell={spell.name}
                        onChange={set}
                      />
                    )}
                  </div>
                );
              })}
          </div>
        </div>
        {fight.state.combatants
          .filter(({ id, out }) => !out && !chosen.includes(id))
          .map((one) => (
            <CastReactions
              key={one.id}
              {...{ fight, caster, one, rules, srdSpells }}
              spell={spell.name}
              isTarget={false}
            />
          ))}
        <Divided left={leftToDivide(cast, targets)} sum={sumToDivide(cast)} />
        {rolled.length > 0 && (
          <div className="cast-amount">
            <span id="cast-rolled">
              {rules.tempHp
                ? 'Temporary hit points'
                : `${rules.heal ? 'Healing' : 'Damage'} rolled`}
              {isForAll(rules) &&
                ` (the same for every target${rules.halfOnSave ? `; half on a ${rules.attack ? 'miss' : 'save'}` : ''})`}
            </span>
            {rolled.map(({ type, of }, at) => (
              <Fragment key={rolled.length > 1 ? `${of} ${type}` : 'only'}>
                <input
                  className="input"
                  data-number
                  inputMode="numeric"
                  maxLength={20}
                  aria-labelledby={rolled.length > 1 ? `cast-rolled cast-${at}` : 'cast-rolled'}
                  aria-invalid={!!typedAmounts[at] && amounts[at] === null}
                  value={typedAmounts[at] ?? ''}
                  onChange={({ target }) =>
                    setTypedAmounts((typed) => Object.assign([...typed], { [at]: target.value }))
                  }
                />
                {rolled.length > 1 && <span id={`cast-${at}`}>{partWords(type, of)}</span>}
              </Fragment>
            ))}
            {kinds}
          </div>
        )}
        {rolled.length === 0 && kinds && (
          <div className="cast-amount">
            <span>Damage type</span>
            {kinds}
          </div>
        )}
        {rules.resistsOne && (
          <div className="cast-amount">
            <span id="cast-resists">Resistance to</span>
            <select
              className="select"
              aria-labelledby="cast-resists"
              value={rules.resists[0]}
              onChange={({ target }) => set({ resists: target.value })}
            >
              {told.rules.resists.map((type) => (
                <option key={type}>{type}</option>
              ))}
            </select>
          </div>
        )}
        <ul className="cast-notes">
          {castNotes(
            told.source,
            targets.every(({ one }) => isKnown(one)),
          ).map((note) => (
            <li key={note}>{note}</li>
          ))}
        </ul>
        <DialogFoot left={<span className="hint">{whatIsMissing(cast, targets, !!ready)}</span>}>
          <Button onClick={onClose}>Cancel</Button>
          <Button
            look={against.length > 0 ? 'danger' : 'main'}
            submit
            disabled={!ready || isBusy}
            title={
              against.length > 0
                ? `Will not work: ${against.join(' ')} You can cast anyway (noted in the log).`
                : undefined
            }
          >
            {against.length > 0 ? 'Cast anyway' : 'Cast'}
          </Button>
        </DialogFoot>
      </form>
      {isRulesOpen && (
        <SpellRulesDialog
          name={spell.name}
          text={spell.text}
          {...told}
          onClose={() => setRulesOpen(false)}
        />
      )}
    </>
  );
}

/** First those it is meant for. */
function possibleTargets(
  { state }: CombatView,
  caster: Combatant,
  { heal, friends, targets }: SpellRules,
): Combatant[] {
  if (targets === 0) return [caster];
  const isMeant = ({ side }: Combatant) =>
    ((side === 'foe') === (caster.side === 'foe')) === (heal || friends);
  return state.combatants.toSorted((a, b) => Number(isMeant(b)) - Number(isMeant(a)));
}

const showSpell = ({ name, text }: CastableSpell, { known }: SpellCast) =>
  openDialog((close) => (
    <SpellInfoDialog
      name={name}
      text={known?.desc === text ? '' : text}
      spell={known}
      isSpell
      onClose={close}
    />
  ));

function figures({ info }: CombatView, one: Combatant): string {
  const { ac, hp, maxHp, entityId } = one;
  const card = info[entityId ?? ''];
  const kind = [sizeNow(one, card?.size), card?.creatureType].filter(Boolean).join(' ');
  return [`AC ${ac || '?'}`, `${hp}/${maxHp || '?'} HP`, kind].filter(Boolean).join(' · ');
}

/** Hit points that are shared out, and what is left of them. */
function Divided({ left, sum }: { left: number | null; sum: number | null }) {
  if (left === null) return null;
  return (
    <p className={left < 0 ? 'cast-rules is-red' : 'cast-rules'}>
      {sum} hit points in all: {left < 0 ? `${-left} too many` : `${left} left`}.
    </p>
  );
}

const isForAll = ({ burst, mercy, amounts }: SpellRules) =>
  burst.length === 0 && !mercy && amounts === 'same';
const isOwnKind = ({ amounts }: SpellRules) => amounts === 'eachKind';

const partWords = (type: string, of: Part): string =>
  ({ cast: type, burst: `${type}, to all near it`, mercy: 'healing' })[of];

function whatIsMissing(
  { rules }: SpellCast,
  targets: readonly SpellTarget[],
  isReady: boolean,
): string {
  // It can be for somebody who isn't in the fight.
  if (isReady) return rules.targets && targets.length === 0 ? 'Nobody is ticked as a target.' : '';
  const open = undecided(targets);
  if (open.length === 0) {
    return rules.tempHp
      ? 'Type the temporary hit points, or 0 for none.'
      : `Type the ${rules.heal ? 'healing' : 'damage'} that was rolled, or 0 for none.`;
  }
  const needsAttack = open.some(({ rolls }) =>
    rolls.some(({ needs, outcome }) => needs === 'attack' && !outcome),
  );
  const choices = needsAttack ? 'Hit or Miss' : 'Failed or Saved';
  return `Pick ${choices} (or type the roll) for ${open.map(({ one }) => one.name).join(', ')}.`;
}

/** Enter after one roll goes on to the next number; only after the last it casts. */
function toNextNumber(event: KeyboardEvent<HTMLFormElement>): void {
  const field = event.target as HTMLElement;
  if (event.key !== 'Enter' || !field.matches('[data-number]')) return;
  const numbers = [...event.currentTarget.querySelectorAll<HTMLElement>('[data-number]')];
  const next = numbers[numbers.indexOf(field) + 1];
  if (!next) return;
  event.preventDefault();
  next.focus();
}
