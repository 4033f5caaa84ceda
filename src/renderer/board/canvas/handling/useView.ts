import { readStored, writeStored } from '@renderer/shell/look/storage';
import { useBoard } from '@renderer/shell/useBoard';
import { type FitViewOptions, useReactFlow, useViewportStore, type Viewport } from '@xyflow/react';
import { useEffect, useRef } from 'react';

const BOARD_VIEW_KEY = 'cv.boardView.';
const FIT_OPTIONS: FitViewOptions = { padding: 0.3, maxZoom: 1.5 };
/** While the window is being resized, the board is fitted once it rests. */
const FIT_AFTER_MS = 60;
const SAVE_AFTER_MS = 200;

/** Where the game master last looked at a board; null until they moved there. */
export function savedView(boardId: string): Viewport | null {
  const view = readStored<Partial<Viewport> | null>(BOARD_VIEW_KEY + boardId, null);
  const isWhole = [view?.x, view?.y, view?.zoom].every(Number.isFinite);
  return isWhole ? (view as Viewport) : null;
}

const saveView = (boardId: string, view: Viewport | null) =>
  writeStored(BOARD_VIEW_KEY + boardId, view);

/** Every board opens where it was left, and whole the first time. */
export function useView() {
  const flow = useReactFlow();
  const boardId = useBoard((s) => s.view!.board.id);
  const width = useViewportStore((s) => s.width);
  const height = useViewportStore((s) => s.height);
  const last = useRef<{ boardId: string; view: Viewport } | null>(null);
  const saving = useRef(0);

  useEffect(() => {
    if (!width || !height) return;
    const isNew = last.current?.boardId !== boardId;
    // Coming back from another screen, the canvas has forgotten where it was.
    const view = isNew ? savedView(boardId) : last.current!.view;
    if (view && (isNew || flow.getZoom() !== view.zoom)) void flow.setViewport(view);
    if (savedView(boardId)) return;
    const timer = setTimeout(() => void flow.fitView(FIT_OPTIONS), isNew ? 0 : FIT_AFTER_MS);
    return () => clearTimeout(timer);
  }, [flow, boardId, width, height]);

  const save = () => {
    clearTimeout(saving.current);
    saving.current = window.setTimeout(() => saveView(boardId, flow.getViewport()), SAVE_AFTER_MS);
  };
  return {
    onMove: (_: unknown, view: Viewport) => {
      last.current = { boardId, view };
    },
    /** Only moves made by hand count. */
    onMoveEnd: (event: unknown) => {
      if (event) save();
    },
    panBy: (dx: number, dy: number) => {
      const { x, y, zoom } = flow.getViewport();
      void flow.setViewport({ x: x + dx, y: y + dy, zoom });
      save();
    },
    zoomIn: () => void flow.zoomIn().then(save),
    zoomOut: () => void flow.zoomOut().then(save),
    fit: () => {
      clearTimeout(saving.current);
      saveView(boardId, null);
      void flow.fitView(FIT_OPTIONS);
    },
  };
}
