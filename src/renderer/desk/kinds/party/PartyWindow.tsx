import { AddByName, Empty } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';
import { PartyRow } from './PartyRow';

export function PartyWindow() {
  const party = useAnswer('desk:view')?.party;
  if (!party) return null;
  return (
    <>
      {party.length === 0 && (
        <Empty emblem="emblem-pc" title="No player characters yet">
          Every card of the type PC stands here.
        </Empty>
      )}
      <ul className="party">
        {party.map((member) => (
          <PartyRow key={member.id} member={member} />
        ))}
      </ul>
      <AddByName label="Name of the character" onAdd={addCharacter}>
        + Add a player character
      </AddByName>
    </>
  );
}

async function addCharacter(name: string) {
  const { info, act } = useBoard.getState();
  return act('entity:create', { boardId: info!.globalBoardId, type: 'PC', name });
}
