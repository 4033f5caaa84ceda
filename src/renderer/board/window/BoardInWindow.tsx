import { Button, useMenu, WindowTools } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { type CSSProperties, useState } from 'react';
import { BoardCanvas } from '../canvas/BoardCanvas';
import { CanvasProvider } from '../canvas/useCanvas';
import { LoadedBoard } from '../LoadedBoard';
import { DisplayButton } from '../preferences/DisplayButton';
import { CardPeek } from './CardPeek';
import { storylinesMenu } from './storylinesMenu';
import { usePeek } from './usePeek';

/** The board in a window of the desk: the canvas alone, with its menus in the window's own bar. */
export function BoardInWindow() {
  return (
    <CanvasProvider standsAlone>
      <LoadedBoard>
        <WindowTools>
          <BoardBar />
        </WindowTools>
        <PeekingBoard />
      </LoadedBoard>
    </CanvasProvider>
  );
}

function BoardBar() {
  const board = useWindow((s) => s.view!.board);
  const { button, menu } = useMenu('Storylines', storylinesMenu);
  const colour = board.storyline?.colour;
  return (
    <>
      {board.storylineId && (
        <span className="board-shown" style={colour ? ({ '--sc': colour } as CSSProperties) : {}}>
          {board.name}
        </span>
      )}
      <Button look="bar" title="Show another storyline’s cards, or add one" {...button}>
        Storylines ▾
      </Button>
      {menu}
      <DisplayButton />
    </>
  );
}

function PeekingBoard() {
  const [home, setHome] = useState<HTMLElement | null>(null);
  const { peek, close } = usePeek(home);
  const card = useWindow((s) => peek && findById(s.view!.entities, peek.cardId));
  return (
    <div ref={setHome} className="board-in-window on-table frame-col">
      <BoardCanvas embedded />
      {home && peek && card && <CardPeek card={card} anchor={peek} canvas={home} onClose={close} />}
    </div>
  );
}
