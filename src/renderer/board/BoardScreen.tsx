import { ScreenFrame, ScreenHeader } from '@renderer/kit';
import { MapViewPanel } from '@renderer/places/MapViewPanel';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { useWindow } from '@renderer/store/useWindow';
import { Activity, useCallback, useEffect, useRef } from 'react';
import { BoardCanvas } from './canvas/BoardCanvas';
import { CanvasProvider, useCanvas, useCanvasStore } from './canvas/useCanvas';
import { LoadedBoard } from './LoadedBoard';
import { SidePanel } from './screen/SidePanel';
import { ToolColumn } from './screen/ToolColumn';
import { ViewBar } from './screen/ViewBar';

/** The campaign's world on a table: cards joined by strings, or one of its maps. */
export function BoardScreen() {
  const views = (
    <LoadedBoard>
      <ViewBar />
    </LoadedBoard>
  );
  return (
    <CanvasProvider>
      <ScreenFrame>
        <ScreenHeader title="Board">{phoneLayout && views}</ScreenHeader>
        <LoadedBoard>
          {!phoneLayout && <ViewBar />}
          <CardsOrMap />
        </LoadedBoard>
      </ScreenFrame>
    </CanvasProvider>
  );
}

function CardsOrMap() {
  const canvas = useCanvasStore();
  const mapId = useCanvas((s) => s.shownMapId);
  const boardId = useWindow((s) => s.boardId);
  const wantedCard = useWindow((s) => s.focusEntityId);
  const showMap = useCallback((shownMapId: string) => canvas.setState({ shownMapId }), [canvas]);
  const close = () => canvas.setState({ shownMapId: null });

  // Who asks for another board, or for a card on it, wants to see the cards.
  const lastBoardId = useRef(boardId);
  useEffect(() => {
    if (wantedCard || boardId !== lastBoardId.current) canvas.setState({ shownMapId: null });
    lastBoardId.current = boardId;
  }, [canvas, boardId, wantedCard]);

  return (
    <>
      <Activity mode={mapId ? 'hidden' : 'visible'}>
        <div className="workspace">
          {!phoneLayout && <ToolColumn />}
          <BoardCanvas />
          {!phoneLayout && <SidePanel />}
        </div>
      </Activity>
      {mapId && <MapViewPanel mapId={mapId} showMap={showMap} onClose={close} />}
    </>
  );
}
