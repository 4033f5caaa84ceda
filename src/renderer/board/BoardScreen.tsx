import { ScreenFrame } from '@renderer/shell/frame/ScreenFrame';
import { ScreenHeader } from '@renderer/shell/frame/ScreenHeader';
import { BoardCanvas } from './canvas/BoardCanvas';
import { CanvasProvider } from './canvas/useCanvas';

export function BoardScreen() {
  return (
    <CanvasProvider>
      <ScreenFrame>
        <ScreenHeader title="Board" />
        <div className="workspace">
          <BoardCanvas />
        </div>
      </ScreenFrame>
    </CanvasProvider>
  );
}
