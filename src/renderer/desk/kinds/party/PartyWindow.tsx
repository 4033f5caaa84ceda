import { AddByName, Button, Empty, useMenu, WindowTools } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import { useState } from 'react';
import type { DeskWindowProps } from '../deskKind';
import { PartyRow } from './PartyRow';
import { ALL_FIELDS, FIRST_FIELDS, PARTY_FIELDS, type PartyField } from './partyFields';
import { moveMember, PARTY_SORTS, type PartyOrder, sortParty } from './partyOrder';

type PartyProps = DeskWindowProps<PartyOrder & { shown: PartyField[] }>;

export function PartyWindow({ fields, update }: PartyProps) {
  const members = useAnswer('desk:view')?.party;
  const [dragged, setDragged] = useState<string | null>(null);
  if (!members) return null;
  const party = sortParty(members, fields);
  return (
    <>
      <WindowTools>
        <ViewMenu fields={fields} update={update} />
      </WindowTools>
      {party.length === 0 && (
        <Empty emblem="emblem-pc" title="No player characters yet">
          Every card of the type PC stands here.
        </Empty>
      )}
      <ul className="party">
        {party.map((member) => (
          <PartyRow
            key={member.id}
            member={member}
            shown={fields.shown}
            drag={{
              isDragged: dragged === member.id,
              isTarget: dragged !== null && dragged !== member.id,
              onStart: () => setDragged(member.id),
              onEnd: () => setDragged(null),
              onDrop: () => update(moveMember(party, dragged!, member.id)),
            }}
          />
        ))}
      </ul>
      <AddByName label="Name of the character" onAdd={addCharacter}>
        + Add a player character
      </AddByName>
    </>
  );
}

function ViewMenu({ fields, update }: Pick<PartyProps, 'fields' | 'update'>) {
  const { sortBy, isDescending, shown } = fields;
  const { button, menu } = useMenu('View', () => [
    {
      label: 'Show on each row',
      items: [
        ...PARTY_FIELDS.map(({ value, label }) => ({
          label,
          checked: shown.includes(value),
          onClick: () =>
            update({
              shown: shown.includes(value)
                ? shown.filter((one) => one !== value)
                : [...shown, value],
            }),
        })),
        'separator',
        { label: 'Show everything', onClick: () => update({ shown: ALL_FIELDS }) },
        { label: 'Show none', hint: 'Names only', onClick: () => update({ shown: [] }) },
        { label: 'Reset to default', onClick: () => update({ shown: FIRST_FIELDS }) },
      ],
    },
    {
      label: 'Sort by',
      items: [
        ...PARTY_SORTS.map(({ value, label }) => ({
          label,
          checked: value === sortBy,
          onClick: () => update({ sortBy: value }),
        })),
        'separator',
        ...[false, true].map((descending) => ({
          label: descending ? 'Descending' : 'Ascending',
          checked: descending === isDescending,
          disabled: sortBy === 'custom',
          onClick: () => update({ isDescending: descending }),
        })),
      ],
    },
  ]);
  return (
    <>
      <Button look="bar" title="Choose what each row shows and the order" {...button}>
        View ▾
      </Button>
      {menu}
    </>
  );
}

async function addCharacter(name: string) {
  const { info, act } = useBoard.getState();
  return act('entity:create', { boardId: info!.globalBoardId, type: 'PC', name });
}
