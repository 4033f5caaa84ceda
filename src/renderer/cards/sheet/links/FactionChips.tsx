import { AddForm, Chip, GroupedPicker } from '@renderer/kit';
import { useOtherCards } from '@renderer/store/useOtherCards';
import { useWindow } from '@renderer/store/useWindow';
import { linkWords } from '@shared/board/links';
import type { SheetConnection } from '@shared/cards/sheet';
import { FACTION_LINK_TYPE } from '@shared/stats/cardFields';
import { useState } from 'react';
import { useSheet } from '../useSheet';

/** The factions a card is tied to; each is a link on the board. */
export function FactionChips({ label = 'Factions' }: { label?: string }) {
  const { sheet, card } = useSheet();
  const factions = sheet.connections.filter(({ other }) => other.type === 'FACTION');
  const type = FACTION_LINK_TYPE[card.type]!;
  return (
    <div className="field factions">
      <span className="field-label">{label}</span>
      <div className="btn-row">
        {factions.length === 0 && <span className="muted">None yet.</span>}
        {factions.map((faction) => (
          <FactionChip key={faction.relationship.id} faction={faction} />
        ))}
        <AddFaction type={type} taken={new Set(factions.map(({ other }) => other.id))} />
      </div>
      <span className="hint">Each faction is a link on the board ({linkWords(type)}).</span>
    </div>
  );
}

function FactionChip({ faction: { relationship, other } }: { faction: SheetConnection }) {
  const { act } = useSheet();
  const remove = () => act('relationship:setStatus', { id: relationship.id, status: 'defunct' });
  return (
    <Chip
      name={other.name}
      onOpen={() => void useWindow.getState().openSheet(other.id)}
      removeLabel={`Remove ${other.name} (the link goes to History)`}
      removeTitle="The link goes to History"
      onRemove={() => void remove()}
    >
      <span className="muted">
        · {linkWords(relationship.type)}
        {relationship.isSecret && ', secret'}
      </span>
    </Chip>
  );
}

interface AddFactionProps {
  /** The kind of link that ties them. */
  type: string;
  taken: ReadonlySet<string>;
}

/** The choice below the factions. */
const NEW = 'new';

function AddFaction({ type, taken }: AddFactionProps) {
  const { card, fieldId, act } = useSheet();
  const [isNaming, setNaming] = useState(false);
  const free = useOtherCards(card.id).filter(
    ({ id, type }) => type === 'FACTION' && !taken.has(id),
  );

  const tie = (targetId: string) =>
    act('relationship:create', { sourceId: card.id, targetId, type, isSecret: false });
  const add = async (name: string) => {
    const boardId = useWindow.getState().info!.globalBoardId;
    const faction = await act('entity:create', { boardId, type: 'FACTION', name });
    if (!faction) return undefined;
    setNaming(false); // it is in the list now, also if it can't be tied
    return tie(faction.id);
  };

  if (!isNaming) {
    return (
      <GroupedPicker
        id={fieldId('add-faction')}
        button="+ Add a faction…"
        label="Search factions"
        groups={[
          {
            items: [
              ...free.map(({ id, name }) => ({ value: id, label: name })),
              { value: NEW, label: 'New faction…' },
            ],
          },
        ]}
        onPick={(picked) => (picked === NEW ? setNaming(true) : void tie(picked))}
      />
    );
  }
  return (
    <AddForm
      look="main"
      label="New faction name"
      placeholder="Faction name"
      onAdd={add}
      onCancel={() => setNaming(false)}
    />
  );
}
