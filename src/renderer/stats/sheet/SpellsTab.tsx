import { Button, CheckBox, Segments, ShortField } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { act } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { comparable } from '@shared/basics/nameRank';
import type { AbilityView } from '@shared/cards/abilities';
import { abilityFacts, spellLevel } from '@shared/stats/abilityTexts';
import { castSpell, slotsTotal } from '@shared/stats/spellSlots';
import { ABILITY_NAMES } from '@shared/stats/statBlocks';
import { castingNumbers } from '@shared/store/characters';
import { ABILITY_KEYS, abilityModifier } from '@shared/store/statBlock';
import { memo, use, useCallback, useState } from 'react';
import { AttacksDialog } from '../attacks/AttacksDialog';
import { SearchInput } from '../SearchInput';
import { signed, typedNumber } from '../signed';
import { AbilityRow, abilityFieldId, FactCells } from './AbilityRow';
import { PactPips, SlotPips } from './SpellSlots';
import { OpenSpellRules } from './spellRules';
import { slotsOf, useChanges, useCreature } from './useCreature';

/** Spells without a level come last. */
const NO_LEVEL = 99;
const levelOf = ({ description }: AbilityView) => spellLevel(description) ?? NO_LEVEL;

/** The spells by level, with their slots, and what they are cast with. */
export function SpellsTab() {
  const { sheet, card, fieldId, slots } = useCreature();
  const [search, setSearch] = useState('');
  const [chosen, setChosen] = useState('all');
  const [openId, setOpenId] = useState<string | null>(null);
  const [isAdding, setAdding] = useState(false);
  const toggle = useCallback((id: string) => setOpenId((open) => (open === id ? null : id)), []);

  const spells = sheet.abilities.filter(({ kind }) => kind === 'SPELL');
  const levels = [...new Set(spells.map(levelOf))].sort((a, b) => a - b);
  // The last spell of a level can go, and the level with it.
  const only = levels.some((level) => String(level) === chosen) ? chosen : 'all';
  const prepared = preparedOf(card.attributes);
  const wanted = comparable(search.trim());
  const matches = ({ name, description }: AbilityView) =>
    comparable(`${name}\n${description}`).includes(wanted);
  const groups = levels
    .filter((level) => only === 'all' || only === String(level))
    .map((level) => ({
      level,
      spells: spells.filter((spell) => levelOf(spell) === level && matches(spell)),
    }))
    .filter(({ spells }) => spells.length > 0);

  const addOwn = () =>
    typeIntoNew(async () => {
      const description = 'Level 1 · action · 60 feet. ';
      const ability = { name: 'New spell', kind: 'SPELL', description } as const;
      const added = await act('ability:add', { entityId: card.id, ability });
      if (!added) return undefined;
      setSearch(''); // it has to be seen
      setChosen('all');
      setOpenId(added.id);
      return abilityFieldId(fieldId, added.id, 'name');
    });
  const count = `${counted(spells.length, 'spell')}, ${spells.filter(({ id }) => prepared.includes(id)).length} prepared. `;
  return (
    <>
      <div className="casting">
        <CastingFigures />
        <span className="grow" />
        <SearchInput
          label="Search spells"
          placeholder="Search spells…"
          value={search}
          onChange={setSearch}
        />
        {levels.length > 1 && (
          <Segments
            label="Spell level"
            className="is-quiet"
            value={only}
            choices={[
              { value: 'all', label: 'All' },
              ...levels
                .filter((level) => level !== NO_LEVEL)
                .map((level) => ({ value: String(level), label: level })),
            ]}
            onChange={setChosen}
          />
        )}
        {slots.pact.count > 0 && (
          <p className="pact-left">
            <PactPips /> Pact slots, level {slots.pact.level}
          </p>
        )}
      </div>
      {spells.length === 0 && <p className="hint">No spells yet. Add some with Add spells…</p>}
      {groups.length > 0 && (
        <table className="table spells">
          <thead className="sr">
            <tr>
              <th>Prepared or cast</th>
              <th>Name</th>
              <th>Time</th>
              <th>Range</th>
              <th>Hit / DC</th>
              <th>Effect</th>
              <th>Prepared</th>
            </tr>
          </thead>
          {groups.map(({ level, spells }) => (
            <tbody key={level}>
              <tr className="level">
                <th colSpan={7}>
                  <div>
                    {level === 0
                      ? 'Cantrips'
                      : level === NO_LEVEL
                        ? 'Level not given'
                        : `Level ${level}`}
                    <LevelSlots level={level} />
                  </div>
                </th>
              </tr>
              {spells.map((spell) => (
                <SpellRow
                  key={spell.id}
                  spell={spell}
                  level={level}
                  canCast={castSpell(slots, level) !== null}
                  hasSlots={(slotsTotal(slots)[level - 1] ?? 0) > 0 || slots.pact.level >= level}
                  isPrepared={prepared.includes(spell.id)}
                  isOpen={spell.id === openId}
                  toggle={toggle}
                />
              ))}
            </tbody>
          ))}
        </table>
      )}
      {spells.length > 0 && groups.length === 0 && <p className="hint">No spell like that here.</p>}
      <p className="hint">
        {spells.length > 0 && count}
        Tick prepared spells; Cast uses a slot (a long rest refills them). Click a name to edit it
        and its macro.
      </p>
      <div className="btn-row">
        <Button onClick={() => setAdding(true)}>Add spells…</Button>
        <Button
          title="Start its description like “Level 2 · action · 60 feet.” for the table columns."
          onClick={({ detail }) => detail < 2 && void addOwn()}
        >
          Add your own spell
        </Button>
        <span className="grow" />
        <CastingFields />
      </div>
      {isAdding && <AttacksDialog startTab="spells" onClose={() => setAdding(false)} />}
    </>
  );
}

const preparedOf = ({ prepared }: Record<string, unknown>): string[] =>
  Array.isArray(prepared) ? prepared : [];

/** The numbers that every spell is cast with. Without a proficiency bonus there are none. */
function CastingFigures() {
  const { card, block, prof } = useCreature();
  const { modifier, bonus } = castingNumbers(card.attributes, block);
  if (prof.prof === null) return null;
  const attack = modifier + prof.prof + bonus;
  return (
    <>
      <p>
        <b>{signed(attack)}</b> Spell attack
      </p>
      <p>
        <b>{8 + attack}</b> Save DC
      </p>
      <p>
        <b>{signed(modifier)}</b> Modifier
      </p>
    </>
  );
}

/** Where those numbers come from. */
function CastingFields() {
  const { card, block, set } = useCreature();
  const { ability, bonus } = castingNumbers(card.attributes, block);
  return (
    <div className="casting-fields">
      <select
        className="select"
        aria-label="Spellcasting ability"
        title="Spellcasting ability"
        value={ability}
        onChange={(event) =>
          void set('spellcasting ability', { spell_ability: event.target.value })
        }
      >
        {ABILITY_KEYS.map((key) => (
          <option key={key} value={key}>
            {ABILITY_NAMES[key]} ({signed(abilityModifier(block[key]))})
          </option>
        ))}
      </select>
      Spell bonus
      <ShortField
        className="input per"
        label="Spell bonus"
        placeholder="+0"
        title="Magic items and the like: added to the spell attack and save DC"
        value={bonus === 0 ? '' : signed(bonus)}
        accept={(text) => {
          const typed = typedNumber(text) ?? 0;
          return typed === 0 ? '' : signed(Math.min(10, Math.max(-10, typed)));
        }}
        onCommit={(text) => set('spell bonus', { spell_bonus: typedNumber(text) })}
      />
    </div>
  );
}

function LevelSlots({ level }: { level: number }) {
  const { slots } = useCreature();
  if (!slotsTotal(slots)[level - 1]) return null;
  const bonus = slots.bonus[level - 1]!;
  return (
    <>
      <SlotPips level={level} />
      <i>slots{bonus > 0 && ` (${bonus} from Sorcery Points)`}</i>
    </>
  );
}

interface SpellRowProps {
  spell: AbilityView;
  level: number;
  canCast: boolean;
  /** The card has slots of this level, or Pact Magic that is as high. */
  hasSlots: boolean;
  isPrepared: boolean;
  isOpen: boolean;
  toggle: (id: string) => void;
}

const SpellRow = memo(function SpellRow({
  spell,
  level,
  canCast,
  hasSlots,
  isPrepared,
  isOpen,
  toggle,
}: SpellRowProps) {
  const { id, name, description, kind } = spell;
  const { change } = useChanges();
  const openRules = use(OpenSpellRules);
  const { time, notes, ...facts } = abilityFacts(description, kind);
  const cast = () =>
    change((card) => {
      const patch = castSpell(slotsOf(card), level);
      if (!patch) return null;
      const slot = 'pact_used' in patch ? 'Pact Magic' : `a level ${level} slot`;
      return { attributes: patch, label: `${card.name} cast ${name} with ${slot}` };
    });
  const prepare = (isOn: boolean) =>
    change((card) => {
      const others = preparedOf(card.attributes).filter((other) => other !== id);
      const label = `${card.name} ${isOn ? 'prepared' : 'no longer prepares'} ${name}`;
      return { attributes: { prepared: isOn ? [...others, id] : others }, label };
    });
  const lead =
    level === 0 ? (
      <span className="muted">At will</span>
    ) : (
      hasSlots &&
      level !== NO_LEVEL && (
        <button
          type="button"
          className="cast"
          disabled={!canCast}
          aria-label={`Cast ${name}`}
          title={`Cast: uses a level ${level} slot (or a Pact Magic slot)`}
          onClick={() => void cast()}
        >
          Cast
        </button>
      )
    );
  return (
    <AbilityRow
      ability={spell}
      isOpen={isOpen}
      onToggle={() => toggle(id)}
      lead={lead}
      note={notes}
      more={
        openRules && (
          <Button
            look="link"
            className="when-pointed"
            aria-label={`Rules of ${name}`}
            title="What the checks on Run encounter know: target types, size, damage, conditions, components"
            onClick={() => void openRules(spell)}
          >
            Rules
          </Button>
        )
      }
    >
      <td>{time || '—'}</td>
      <FactCells {...facts} />
      <td className="prep">
        {level > 0 && (
          <CheckBox checked={isPrepared} title="Prepared" onChange={(isOn) => void prepare(isOn)}>
            <span className="sr">{name} prepared</span>
          </CheckBox>
        )}
      </td>
    </AbilityRow>
  );
});
