import { AddByName, Empty } from '@renderer/kit';
import { isBuilt } from '@renderer/store/screens';
import { useAnswer } from '@renderer/store/useAnswer';
import { useBoard } from '@renderer/store/useBoard';

export function PartyWindow() {
  const party = useAnswer('desk:view')?.party;
  const { openSheet } = useBoard.getState();
  if (!party) return null;
  return (
    <>
      {party.length === 0 && (
        <Empty emblem="emblem-pc" title="No player characters yet">
          Every card of the type PC stands here.
        </Empty>
      )}
      <ul className="party">
        {party.map(({ id, name, summary }) => (
          <li key={id} className="pc">
            <div className="pc-name">
              {isBuilt('sheet') ? (
                <button type="button" className="pc-n" onClick={() => void openSheet(id)}>
                  {name}
                </button>
              ) : (
                <b className="pc-n">{name}</b>
              )}
              <span className="pc-ex" title={summary}>
                {summary}
              </span>
            </div>
          </li>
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
