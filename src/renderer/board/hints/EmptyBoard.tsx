import { Button } from '@renderer/kit';
import { askImportMap } from '@renderer/places/askImportMap';
import { EmptyScene } from '@renderer/places/firstSteps/EmptyScene';
import { useWindow } from '@renderer/store/useWindow';
import { newCard } from '../adding/adding';
import { useCanvasStore } from '../canvas/useCanvas';

/** Stands on a board that has nothing on it yet. */
export function EmptyBoard() {
  const canvas = useCanvasStore();
  const isEmpty = useWindow((s) => s.view!.items.length === 0);
  if (!isEmpty) return null;
  return (
    <div className="empty-board">
      <EmptyScene kind="board">
        <Button look="main" onClick={() => void askImportMap()}>
          Import a map
        </Button>
        <Button onClick={() => void newCard(canvas, 'NPC')}>Make the first card</Button>
      </EmptyScene>
    </div>
  );
}
