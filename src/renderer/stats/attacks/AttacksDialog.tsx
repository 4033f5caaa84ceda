import { Button, Dialog, Tabs } from '@renderer/kit';
import { srdAttacks, useRulesList } from '@renderer/store/rulesLists';
import { useBoard } from '@renderer/store/useBoard';
import type { NewAbility } from '@shared/cards/abilities';
import { attackNumbers } from '@shared/stats/attackNumbers';
import { abilityFromAttack, bookSpellAttack, spellOf, weaponAttack } from '@shared/stats/attacks';
import { ABILITY_NAMES } from '@shared/stats/statBlocks';
import { abilityModifier } from '@shared/store/statBlock';
import { useState } from 'react';
import { useCreature } from '../sheet/useCreature';
import { signed } from '../signed';
import { NO_ATTACK, OwnAttack } from './OwnAttack';
import type { Ticked } from './Picks';
import { EVERY_SPELL, SpellPicks } from './SpellPicks';
import { WeaponPicks } from './WeaponPicks';

export type AttacksTab = 'weapons' | 'spells' | 'custom';

const TABS = [
  { value: 'weapons', label: 'Weapons' },
  { value: 'spells', label: 'Spells' },
  { value: 'custom', label: 'Your own attack' },
] as const;

interface AttacksDialogProps {
  startTab: AttacksTab;
  onClose: () => void;
}

/** Adds weapons, spells or an attack of one's own to a card, several at once. */
export function AttacksDialog({ startTab, onClose }: AttacksDialogProps) {
  const { card, sheet } = useCreature();
  const [tab, setTab] = useState<AttacksTab>(startTab);
  // What is typed and chosen on one tab is still there after a look at another.
  const [search, setSearch] = useState('');
  const [ticked, setTicked] = useState<Ticked>(new Set());
  const [options, setOptions] = useState({ proficient: true, magic: 0 });
  const [filters, setFilters] = useState(EVERY_SPELL);
  const [own, setOwn] = useState(NO_ATTACK);
  const lists = { search, onSearch: setSearch, ticked, onTick: setTicked, onClose };
  const numbers = attackNumbers(card);
  const { block, proficiency, spellBonus, level } = numbers;
  const [casts, setCasts] = useState(numbers.casts);
  const modifier = abilityModifier(block[casts]);
  const attack = modifier + proficiency + spellBonus;

  /** Answers `undefined` after a failure: the dialog then stays as it is. */
  const add = async (abilities: NewAbility[], what: string): Promise<unknown> => {
    const { act, say } = useBoard.getState();
    const { spell_ability } = card.attributes;
    // Later spells can come from elsewhere, such as a feat: those before them are cast as they were.
    const isLater = spell_ability && sheet.abilities.some(({ kind }) => kind === 'SPELL');
    if (tab === 'spells' && !isLater && spell_ability !== casts) {
      const label = `${card.name} casts with ${ABILITY_NAMES[casts]}`;
      const patch = { attributes: { spell_ability: casts }, label };
      const stored = await act('entity:update', { id: card.id, patch });
      if (stored === undefined) return undefined;
    }
    const count = await act('ability:addMany', { entityId: card.id, abilities });
    if (count === undefined) return undefined;
    const added = abilities.length === 1 ? abilities[0]!.name : `${count} ${what}`;
    say(`Added ${added} to ${card.name}.`);
    onClose();
    return count;
  };

  const { list, failure } = useRulesList(srdAttacks);
  return (
    <Dialog
      open
      wide
      kind="attacks"
      title={`Attacks and spells for ${card.name}`}
      onClose={onClose}
    >
      <Tabs
        label="Attacks and spells"
        className="attacks-tabs"
        value={tab}
        choices={TABS}
        onChange={(tab) => {
          setTab(tab);
          setTicked(new Set());
        }}
      />
      <p className="attacks-hint">
        Numbers from this card: proficiency {signed(proficiency)},{' '}
        {tab === 'spells'
          ? `${ABILITY_NAMES[casts]} ${signed(modifier)} (save DC ${8 + attack}, spell attack ${signed(attack)})`
          : `Str ${signed(abilityModifier(block.str))}, Dex ${signed(abilityModifier(block.dex))}`}
        . Each one gets a Roll20 macro; edit anything afterwards.
      </p>
      {tab !== 'custom' && !list && (
        <div className="attacks-wait">
          <p>{failure ?? 'Loading…'}</p>
          {failure && (
            <Button onClick={() => void srdAttacks.ask().catch(() => {})}>Try again</Button>
          )}
        </div>
      )}
      {tab === 'weapons' && list && (
        <WeaponPicks
          {...lists}
          list={list}
          proficiency={proficiency}
          options={options}
          onOptions={setOptions}
          onAdd={(weapons) =>
            add(
              weapons.map((weapon) =>
                abilityFromAttack(weaponAttack(weapon, block, proficiency, options)),
              ),
              'attacks',
            )
          }
        />
      )}
      {tab === 'spells' && list && (
        <SpellPicks
          {...lists}
          list={list}
          filters={filters}
          onFilters={setFilters}
          attack={attack}
          characterLevel={level}
          casts={casts}
          onCasts={setCasts}
          onAdd={(spells) =>
            add(
              spells.map((spell) =>
                abilityFromAttack(
                  'ref' in spell
                    ? bookSpellAttack(spell.ref, spell.tips)
                    : spellOf(spell, { ...numbers, casts }),
                ),
              ),
              'spells',
            )
          }
        />
      )}
      {tab === 'custom' && (
        <OwnAttack
          form={own}
          onForm={setOwn}
          proficiency={proficiency}
          onClose={onClose}
          onAdd={(ability) => add([ability], 'attacks')}
        />
      )}
      {/* What waits for its button, also on another tab and in rows out of view. */}
      <input hidden disabled value={JSON.stringify([...ticked, own])} />
    </Dialog>
  );
}
