import { Button, Dialog, Tabs } from '@renderer/kit';
import { srdAttacks, useRulesList } from '@renderer/store/rulesLists';
import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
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
import { EVERY_SPELL, SpellPicks, useWithBookSpells } from './SpellPicks';
import { WeaponPicks } from './WeaponPicks';

export type AttacksTab = 'weapons' | 'spells' | 'custom';

const TABS = [
  { value: 'weapons', label: 'Weapons' },
  { value: 'spells', label: 'Spells' },
  { value: 'custom', label: 'Your own attack' },
] as const;

const NONE_TICKED: Record<'weapons' | 'spells', Ticked> = { weapons: new Set(), spells: new Set() };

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
  const [ticked, setTicked] = useState(NONE_TICKED);
  const [options, setOptions] = useState({ proficient: true, magic: 0 });
  const [filters, setFilters] = useState(EVERY_SPELL);
  const [own, setOwn] = useState(NO_ATTACK);
  const numbers = attackNumbers(card);
  const { block, proficiency, spellBonus, level } = numbers;
  const [casts, setCasts] = useState(numbers.casts);
  const modifier = abilityModifier(block[casts]);
  const attack = modifier + proficiency + spellBonus;

  const { list, failure } = useRulesList(srdAttacks);
  const allSpells = useWithBookSpells(list?.spells);
  const weapons = (list?.weapons ?? []).filter(({ key }) => ticked.weapons.has(key));
  const spells = allSpells.filter(({ key }) => ticked.spells.has(key));
  const words = [
    weapons.length > 0 && counted(weapons.length, 'attack'),
    spells.length > 0 && counted(spells.length, 'spell'),
  ].filter(Boolean);

  /**
   * Adds what is ticked on any tab, and the game master's own attack once that is finished. Answers
   * `undefined` after a failure: the dialog then stays as it is.
   */
  const add = async (finished: NewAbility[] = []): Promise<unknown> => {
    const abilities = [
      ...weapons.map((weapon) =>
        abilityFromAttack(weaponAttack(weapon, block, proficiency, options)),
      ),
      ...spells.map((spell) =>
        abilityFromAttack(
          'ref' in spell
            ? bookSpellAttack(spell.ref, spell.tips)
            : spellOf(spell, { ...numbers, casts }),
        ),
      ),
      ...finished,
    ];
    const { spell_ability } = card.attributes;
    // Later spells can come from elsewhere, such as a feat: those before them are cast as they were.
    const isLater = spell_ability && sheet.abilities.some(({ kind }) => kind === 'SPELL');
    if (spells.length > 0 && !isLater && spell_ability !== casts) {
      const label = `${card.name} casts with ${ABILITY_NAMES[casts]}`;
      const patch = { attributes: { spell_ability: casts }, label };
      const stored = await act('entity:update', { id: card.id, patch });
      if (stored === undefined) return undefined;
    }
    const count = await act('ability:addMany', { entityId: card.id, abilities });
    if (count === undefined) return undefined;
    const added = [...words, ...finished.map(({ name }) => name)].join(' and ');
    say(`Added ${abilities.length === 1 ? abilities[0]!.name : added} to ${card.name}.`);
    if (own.name.trim() && finished.length === 0) {
      // One that is half written waits.
      setTicked(NONE_TICKED);
      setTab('custom');
    } else onClose();
    return count;
  };
  const picks = (of: keyof typeof NONE_TICKED) => ({
    search,
    onSearch: setSearch,
    ticked: ticked[of],
    onTick: (keys: Ticked) => setTicked({ ...ticked, [of]: keys }),
    toAdd: words.join(' and '),
    count: weapons.length + spells.length,
    onAdd: () => add(),
    onClose,
  });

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
        onChange={setTab}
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
          {...picks('weapons')}
          list={list}
          proficiency={proficiency}
          options={options}
          onOptions={setOptions}
        />
      )}
      {tab === 'spells' && list && (
        <SpellPicks
          {...picks('spells')}
          list={list}
          all={allSpells}
          filters={filters}
          onFilters={setFilters}
          attack={attack}
          characterLevel={level}
          casts={casts}
          onCasts={setCasts}
        />
      )}
      {tab === 'custom' && (
        <OwnAttack
          form={own}
          onForm={setOwn}
          proficiency={proficiency}
          onClose={onClose}
          onAdd={(ability) => add([ability])}
        />
      )}
      {/* What waits for its button, also on another tab and in rows out of view. */}
      <input hidden disabled value={JSON.stringify([...ticked.weapons, ...ticked.spells, own])} />
    </Dialog>
  );
}
