import { motionMs } from '@renderer/kit';
import { readStored, writeStored } from '@renderer/store/preferences/storage';
import { useWindow } from '@renderer/store/useWindow';
import { getViewportForBounds, useReactFlow, useViewportStore, type Viewport } from '@xyflow/react';
import { useEffect, useRef } from 'react';
import { shallow } from 'zustand/shallow';
import { type Box, boxAround, middleOf } from '../boxes';
import { nodeBox } from '../nodes/boardNodes';
import { type CanvasStore, useCanvasStore } from '../useCanvas';

export const ZOOM = { min: 0.1, max: 2 };
const BOARD_VIEW_KEY = 'cv.boardView.';
/** A board that is shown whole fills the window above the legend, and is not made too large. */
const FITTED = { maxZoom: 1.5, padding: { x: '40px', top: '36px', bottom: '66px' } } as const;
/** While the window is being resized, the board is fitted once it rests. */
const FIT_AFTER_MS = 60;
const SAVE_AFTER_MS = 200;
/** The gap between a selected card and the panel that tells of it. */
const BESIDE_PANEL_PX = 24;
const SHIFT_MS = 200;

/** Where the game master last looked at a board; null until they moved there. */
export function savedView(boardId: string): Viewport | null {
  const view = readStored<Partial<Viewport> | null>(BOARD_VIEW_KEY + boardId, null);
  const { x, y, zoom } = view ?? {};
  if (![x, y, zoom].every(Number.isFinite)) return null;
  return { x: x!, y: y!, zoom: Math.max(ZOOM.min, Math.min(zoom!, ZOOM.max)) };
}

const saveView = (boardId: string, view: Viewport | null) =>
  writeStored(BOARD_VIEW_KEY + boardId, view);

/** What is selected, when it lies above or below the view. */
function selectedOutside(canvas: CanvasStore): Box | null {
  const { nodes, shown } = canvas.getState();
  const selected = nodes.filter((node) => node.selected);
  if (selected.length === 0) return null;
  const box = boxAround(selected.map(nodeBox));
  const view = shown();
  return box.y >= view.y + view.h || box.y + box.h <= view.y ? box : null;
}

/** The view in which what is selected is seen beside the panel; null when it is seen already. */
function besidePanel(canvas: CanvasStore, view: Viewport, width: number): Viewport | null {
  const selected = canvas.getState().nodes.filter((node) => node.selected);
  if (selected.length === 0) return null;
  const { x, zoom } = view;
  const { x: left, w } = boxAround(selected.map(nodeBox));
  const hidden = (left + w) * zoom + x + BESIDE_PANEL_PX - width;
  const room = left * zoom + x - BESIDE_PANEL_PX;
  const shift = Math.min(hidden, room);
  return shift > 0 ? { ...view, x: x - shift } : null;
}

/** Every board opens where it was left, and whole the first time. */
export function useView() {
  const flow = useReactFlow();
  const canvas = useCanvasStore();
  const boardId = useWindow((s) => s.view!.board.id);
  const width = useViewportStore((s) => s.width);
  const height = useViewportStore((s) => s.height);
  const last = useRef<{ boardId: string; view: Viewport } | null>(null);
  const lastSize = useRef('');
  const hadPanel = useRef(false);
  /** The board has moved by itself, to show a card beside the panel: back with the panel. */
  const aside = useRef<{ from: Viewport; to: Viewport } | null>(null);
  const fitted = useRef<Viewport | null>(null);
  const saving = useRef(0);

  const fit = useRef(() => {});
  fit.current = () => {
    const { nodes } = canvas.getState();
    // The first card of an empty board is as large as cards are, however small those of the last board were.
    if (nodes.length === 0) return void flow.setViewport({ x: 0, y: 0, zoom: 1 });
    const { x, y, w, h } = boxAround(nodes.map(nodeBox));
    const bounds = { x, y, width: w, height: h };
    const { maxZoom, padding } = FITTED;
    fitted.current = getViewportForBounds(bounds, width, height, ZOOM.min, maxZoom, padding);
    void flow.setViewport(fitted.current);
  };

  useEffect(() => {
    if (!width || !height) return;
    const isOther = last.current?.boardId !== boardId;
    const saved = savedView(boardId);
    // Coming back from another screen, the canvas has forgotten where it was.
    const view = isOther ? saved : last.current!.view;
    if (view) void flow.setViewport(view);
    else fit.current();
    const size = `${width} ${height}`;
    const isResized = size !== lastSize.current;
    lastSize.current = size;
    const { hasPanel } = canvas.getState();
    const isPanelNew = hasPanel !== hadPanel.current;
    hadPanel.current = hasPanel;
    if (isPanelNew && !isOther) {
      // Straight on: keys may go on from the middle of the way, and keep the zoom they find there.
      const glide = { duration: motionMs(SHIFT_MS), interpolate: 'linear' as const };
      const now = flow.getViewport();
      if (hasPanel) {
        // By keys one can be far ahead of the panel: the view is still on its way to the card.
        const ahead = selectedOutside(canvas);
        if (ahead) return canvas.getState().centreOn(middleOf(ahead));
        // What was clicked stays under the hand, unless the panel has come to lie over it.
        const beside = besidePanel(canvas, now, width);
        aside.current = beside && { from: now, to: beside };
        if (beside) void flow.setViewport(beside, glide);
      } else if (aside.current && shallow(now, aside.current.to)) {
        void flow.setViewport(aside.current.from, glide);
      }
      return;
    }
    // A card that was brought to the middle stays in view.
    const isFitted = shallow(view, fitted.current);
    if (saved || isOther || !isResized || !isFitted) return;
    const timer = setTimeout(() => fit.current(), FIT_AFTER_MS);
    return () => clearTimeout(timer);
  }, [flow, canvas, boardId, width, height]);

  // Until the game master moves the board, a card that comes from elsewhere is brought into view.
  const count = useWindow((s) => s.view!.items.length);
  const before = useRef({ boardId, count });
  useEffect(() => {
    const isNew = before.current.boardId === boardId && count > before.current.count;
    before.current = { boardId, count };
    // It has also moved when it went to a card that was asked for.
    const hasMoved = fitted.current && !shallow(flow.getViewport(), fitted.current);
    if (!isNew || !width || hasMoved || savedView(boardId)) return;
    const timer = setTimeout(() => {
      const { nodes, shown } = canvas.getState();
      const view = shown();
      const isSeen = ({ x, y, w, h }: Box) =>
        x >= view.x && y >= view.y && x + w <= view.x + view.w && y + h <= view.y + view.h;
      if (!nodes.map(nodeBox).every(isSeen)) fit.current();
    }, FIT_AFTER_MS);
    return () => clearTimeout(timer);
  }, [count, canvas, flow, boardId, width]);

  const save = (view = flow.getViewport()) => {
    clearTimeout(saving.current);
    saving.current = window.setTimeout(() => saveView(boardId, view), SAVE_AFTER_MS);
  };
  return {
    onMove: (_: unknown, view: Viewport) => {
      last.current = { boardId, view };
    },
    /** Only moves made by hand count. */
    onMoveEnd: (event: unknown, view: Viewport) => {
      if (event) save(view);
    },
    panBy: (dx: number, dy: number) => {
      const { x, y, zoom } = flow.getViewport();
      const view = { x: x + dx, y: y + dy, zoom };
      void flow.setViewport(view);
      save(view);
    },
    zoomIn: () => void flow.zoomIn().then(() => save()),
    zoomOut: () => void flow.zoomOut().then(() => save()),
    fitAll: () => {
      clearTimeout(saving.current);
      saveView(boardId, null);
      fit.current();
    },
  };
}
