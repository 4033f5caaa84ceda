import { AddByName, Button, ContextMenu } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import type { BoardSummary } from '@shared/board/boards';
import { type CSSProperties, useState } from 'react';
import { useCanvasStore } from '../canvas/useCanvas';
import { editStoryline, storylineMenu } from '../menus/storylineMenu';
import { DisplayButton } from '../preferences/DisplayButton';
import { StorylineStrip } from '../story/StorylineStrip';

/** Which board is shown: the whole world, or the cards of one storyline. */
export function ViewBar() {
  const boards = useWindow((s) => s.view!.boards);
  const { id: shownId, storylineId, storyline } = useWindow((s) => s.view!.board);
  return (
    <nav className="viewbar" aria-label="Board views">
      <span className="caps">View</span>
      <StorylineStrip boardId={shownId}>
        {boards.map((board) => (
          <ViewButton key={board.id} board={board} />
        ))}
      </StorylineStrip>
      <AddByName inBar label="Storyline title" onAdd={addStoryline}>
        + Storyline
      </AddByName>
      <span className="grow" />
      {storylineId && storyline && (
        <Button look="bar" onClick={() => editStoryline(storylineId, storyline)}>
          Edit storyline
        </Button>
      )}
      <DisplayButton />
    </nav>
  );
}

function ViewButton({ board }: { board: BoardSummary }) {
  const isShown = useWindow((s) => s.view!.board.id === board.id);
  const canvas = useCanvasStore();
  const [menuAt, setMenuAt] = useState<{ x: number; y: number } | null>(null);
  const isStoryline = board.storylineId !== null;
  return (
    <>
      <button
        type="button"
        className="view-btn"
        data-board={board.id}
        aria-pressed={isShown}
        title={isStoryline ? 'Right-click: edit or delete this storyline' : undefined}
        style={board.storyline?.colour ? ({ '--sc': board.storyline.colour } as CSSProperties) : {}}
        onClick={() => {
          canvas.setState({ shownMapId: null });
          void useWindow.getState().showBoard(board.id);
        }}
        onContextMenu={(event) => {
          event.preventDefault();
          if (isStoryline) setMenuAt({ x: event.clientX, y: event.clientY });
        }}
      >
        {board.storylineId ? board.name : 'View all cards'}
      </button>
      {menuAt && (
        <ContextMenu {...menuAt} items={storylineMenu(board.id)} onClose={() => setMenuAt(null)} />
      )}
    </>
  );
}

async function addStoryline(title: string) {
  const { showBoard } = useWindow.getState();
  const board = await act('storyline:create', { title });
  if (board) void showBoard(board.id);
  return board;
}
