import { Button, Segments } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { act } from '@renderer/store/useWindow';
import { wholeWithin } from '@shared/basics/numbers';
import type { AbilityView } from '@shared/cards/abilities';
import { type AbilityFacts, abilityFacts, spellLevel } from '@shared/stats/abilityTexts';
import { ABILITY_KIND_LABELS } from '@shared/stats/statBlocks';
import { memo, useCallback, useMemo, useState } from 'react';
import { AttacksDialog, type AttacksTab } from '../attacks/AttacksDialog';
import { AbilityRow, abilityFieldId, FactCells } from './AbilityRow';
import { WholeField } from './numbers';
import { useCreature } from './useCreature';

const ACTIONS_LIST =
  'Attack, Dash, Disengage, Dodge, Help, Hide, Influence, Magic, Ready, Search, Study, Utilize';

interface Row {
  ability: AbilityView;
  facts: AbilityFacts;
}

const FILTERS = {
  All: () => true,
  Attack: ({ facts }) => facts.attack,
  Action: ({ ability }) => ability.kind === 'ACTION',
  'Bonus action': ({ ability }) => ability.kind === 'BONUS_ACTION',
  Reaction: ({ ability }) => ability.kind === 'REACTION',
  Other: ({ ability }) => ability.kind === 'OTHER' || ability.kind === 'LEGENDARY_ACTION',
  'Limited use': ({ facts }) => facts.limited,
} satisfies Record<string, (row: Row) => boolean>;
type Filter = keyof typeof FILTERS;
const CHOICES = (Object.keys(FILTERS) as Filter[]).map((value) => ({ value, label: value }));

/** Everything the creature does, but its spells. Cantrips that attack are among it. */
export function AttacksTable() {
  const { sheet, card, fieldId, set } = useCreature();
  const [filter, setFilter] = useState<Filter>('All');
  const [openId, setOpenId] = useState<string | null>(null);
  const [adding, setAdding] = useState<AttacksTab | null>(null);
  const toggle = useCallback((id: string) => setOpenId((open) => (open === id ? null : id)), []);

  const { abilities } = sheet;
  const rows = useMemo(
    () =>
      abilities
        .filter((ability) => ability.kind !== 'SPELL' || isAttackCantrip(ability))
        .map((ability) => ({
          ability,
          facts: abilityFacts(ability.description, ability.kind, ability.name),
        })),
    [abilities],
  );
  const shown = rows.filter(FILTERS[filter]);
  const addBlank = () =>
    typeIntoNew(async () => {
      const ability = { name: 'New ability' };
      const added = await act('ability:add', { entityId: card.id, ability });
      if (!added) return undefined;
      setFilter('All'); // it has to be seen
      setOpenId(added.id);
      return abilityFieldId(fieldId, added.id, 'name');
    });
  return (
    <>
      <Segments
        label="Show"
        className="is-quiet"
        value={filter}
        choices={CHOICES}
        onChange={setFilter}
      />
      {shown.length === 0 ? (
        <p className="hint">
          {filter === 'All'
            ? 'No attacks yet: add weapons from the rules or your own. Spells are on the Spells tab.'
            : 'None of this kind.'}
        </p>
      ) : (
        <table className="table attacks-table">
          <thead>
            <tr>
              <th>Name</th>
              <th>Range</th>
              <th>Hit / DC</th>
              <th>Damage</th>
              <th>Notes</th>
            </tr>
          </thead>
          <tbody>
            {shown.map(({ ability }) => (
              <AttackRow
                key={ability.id}
                ability={ability}
                isOpen={ability.id === openId}
                toggle={toggle}
              />
            ))}
          </tbody>
        </table>
      )}
      <div className="btn-row">
        <Button onClick={() => setAdding('weapons')}>Add from the rules…</Button>
        <Button onClick={() => setAdding('custom')}>Your own attack…</Button>
        <Button onClick={({ detail }) => detail < 2 && void addBlank()}>Add a blank one</Button>
        <span className="grow" />
        <span className="per-action">
          Attacks per Attack action
          <WholeField
            className="input per"
            label="Attacks per Attack action"
            value={wholeWithin(card.attributes.attacks_per_action, 1, 8)}
            min={1}
            max={8}
            onCommit={(attacks_per_action) =>
              set('attacks per Attack action', { attacks_per_action })
            }
          />
        </span>
      </div>
      <p className="hint">
        <b>Actions in combat:</b> {ACTIONS_LIST}
      </p>
      {adding && <AttacksDialog startTab={adding} onClose={() => setAdding(null)} />}
    </>
  );
}

const isAttackCantrip = ({ description }: AbilityView) =>
  spellLevel(description) === 0 && /attack roll|saving throw/i.test(description);

interface AttackRowProps {
  ability: AbilityView;
  isOpen: boolean;
  toggle: (id: string) => void;
}

const AttackRow = memo(function AttackRow({ ability, isOpen, toggle }: AttackRowProps) {
  const { id, kind, name, description } = ability;
  const { notes, ...facts } = abilityFacts(description, kind, name);
  return (
    <AbilityRow ability={ability} isOpen={isOpen} onToggle={() => toggle(id)}>
      <FactCells {...facts} />
      <td className="muted">
        {notes || (kind === 'SPELL' ? 'Cantrip' : ABILITY_KIND_LABELS[kind])}
      </td>
    </AbilityRow>
  );
});
