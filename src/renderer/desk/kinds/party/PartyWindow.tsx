import { AddCharacter } from '@renderer/cards/AddCharacter';
import { Empty, WindowTools } from '@renderer/kit';
import { openOnDesk } from '@renderer/store/lookUp';
import { useAnswer } from '@renderer/store/useAnswer';
import type { PartyMember } from '@shared/desk/deskView';
import { useRef, useState } from 'react';
import type { DeskWindowProps } from '../deskKind';
import { PartyRow } from './PartyRow';
import { PARTY_SHOW, type PartyField } from './partyFields';
import { partyName } from './partyNames';
import { movePc, sortParty } from './partyOrder';
import { type PartyView, ViewMenu } from './ViewMenu';

export function PartyWindow({ fields, update }: DeskWindowProps<PartyView>) {
  const members = useAnswer('desk:view')?.party;
  const rows = useRef<HTMLUListElement>(null);
  const [dragged, setDragged] = useState<string | null>(null);
  if (!members) return null;
  const party = sortParty(members, fields);
  const show = { ...PARTY_SHOW, ...fields.partyShow };
  return (
    <>
      <WindowTools>
        <ViewMenu
          fields={fields}
          update={update}
          hasNoRoom={(field) => isCut(rows.current, field)}
        />
      </WindowTools>
      {party.length === 0 && (
        <Empty emblem="emblem-pc" title="No player characters yet">
          Every card of the type PC stands here.
        </Empty>
      )}
      <ul ref={rows} className="party" data-rows>
        {party.map((member) => (
          <PartyRow
            key={member.id}
            member={member}
            show={show}
            name={partyName(member, fields.partyName)}
            openInNotes={() => openInNotes(member)}
            drag={{
              isDragged: dragged === member.id,
              isTarget: dragged !== null && dragged !== member.id,
              onStart: () => setDragged(member.id),
              onEnd: () => setDragged(null),
              onDrop: () => update(movePc(party, dragged!, member.id)),
            }}
          />
        ))}
      </ul>
      <AddCharacter />
    </>
  );
}

/** Whether the rows tell it, but the window has no room for it. */
function isCut(rows: HTMLElement | null, field: PartyField): boolean {
  const told = [...(rows?.querySelectorAll(`[data-field="${field}"]`) ?? [])];
  return told.length > 0 && !told.some((element) => element.checkVisibility());
}

/** The window of Session Notes comes up for it where it was hidden. */
const openInNotes = ({ id, name }: PartyMember): void =>
  void openOnDesk('notes', { cardId: id, name });
