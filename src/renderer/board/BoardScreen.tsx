import { ScreenFrame, ScreenHeader } from '@renderer/kit';
import { BoardCanvas } from './canvas/BoardCanvas';
import { CanvasProvider } from './canvas/useCanvas';
import { SidePanel } from './screen/SidePanel';
import { ToolColumn } from './screen/ToolColumn';
import { ViewBar } from './screen/ViewBar';

/** The campaign's world on a table: cards joined by strings. */
export function BoardScreen() {
  return (
    <CanvasProvider>
      <ScreenFrame>
        <ScreenHeader title="Board" />
        <ViewBar />
        <div className="workspace">
          <ToolColumn />
          <BoardCanvas />
          <SidePanel />
        </div>
      </ScreenFrame>
    </CanvasProvider>
  );
}
