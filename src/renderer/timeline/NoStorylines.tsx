import { AddByName, Empty } from '@renderer/kit';
import { typeIntoOpened } from '@renderer/kit/fields/typeIntoNew';
import { act } from '@renderer/store/useWindow';
import type { BoardSummary } from '@shared/board/boards';

interface NoStorylinesProps {
  /** Opens the form for the first act: whoever has named a storyline goes on with it. */
  onAdded: (storylineId: string) => void;
}

export function NoStorylines({ onAdded }: NoStorylinesProps) {
  const add = async (title: string) => {
    let board: BoardSummary | undefined;
    await typeIntoOpened(async () => {
      board = await act('storyline:create', { title });
      if (board) onAdded(board.storylineId!);
    });
    return board;
  };
  return (
    <Empty
      emblem="story-wheel"
      title="No storylines yet"
      actions={
        <AddByName label="Storyline title" onAdd={add}>
          + Storyline
        </AddByName>
      }
    >
      Each gets a lane here for its acts, and a board of its own.
    </Empty>
  );
}
