import { AddByName } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';

/** Takes the names of the party, one after the other. */
export function AddCharacter() {
  return (
    <AddByName
      label="Name of the character"
      onAdd={async (name) => {
        const { info, act } = useBoard.getState();
        return act('entity:create', { boardId: info!.globalBoardId, type: 'PC', name });
      }}
    >
      + Add a player character
    </AddByName>
  );
}
