import type { MenuItem } from '@renderer/kit';
import type { Position } from '@shared/shell/schemas';
import { type ReactFlowInstance, ReactFlowProvider, useReactFlow } from '@xyflow/react';
import { createContext, type ReactNode, useContext, useState } from 'react';
import { createStore, type StoreApi, useStore } from 'zustand';
import type { BoardNode } from './boardNodes';
import { NearCards } from './nearCards';
import type { BoardString } from './strings';

/**
 * What one canvas shows and what is done on it. Every board on the screen has its own, so two of them
 * can stand side by side. Parts of the board read it with `useCanvas`, and with `useCanvasStore` where
 * something happens later: a menu's row, a dropped file.
 */
export interface CanvasState {
  nodes: BoardNode[];
  strings: BoardString[];
  /** The cards that carry content. */
  near: NearCards;
  /** The Links panel was opened to see every link, not those of the selected card. */
  listsAllLinks: boolean;
  /** The menu that is open, and where. */
  menu: { x: number; y: number; items: MenuItem[] } | null;
  /** Opens a menu at a point of the window. */
  openMenu(at: { clientX: number; clientY: number }, items: MenuItem[]): void;
  /** The board's point under a point of the window, such as that of a click. */
  boardPoint(at: { clientX: number; clientY: number }): Position;
  /** Brings a point of the board to the middle. */
  centreOn(point: Position, zoom?: number): void;
}

export type CanvasStore = StoreApi<CanvasState>;

const CENTRE_MS = 300;

function createCanvas(flow: ReactFlowInstance<BoardNode>): CanvasStore {
  return createStore<CanvasState>()((set) => ({
    nodes: [],
    strings: [],
    near: new NearCards(),
    listsAllLinks: false,
    menu: null,
    openMenu: ({ clientX: x, clientY: y }, items) => set({ menu: { x, y, items } }),
    boardPoint: ({ clientX, clientY }) => flow.screenToFlowPosition({ x: clientX, y: clientY }),
    centreOn: ({ x, y }, zoom = flow.getZoom()) =>
      void flow.setCenter(x, y, { zoom, duration: CENTRE_MS }),
  }));
}

const CanvasContext = createContext<CanvasStore | null>(null);

export function CanvasProvider({ children }: { children: ReactNode }) {
  return (
    <ReactFlowProvider>
      <CanvasHome>{children}</CanvasHome>
    </ReactFlowProvider>
  );
}

function CanvasHome({ children }: { children: ReactNode }) {
  const flow = useReactFlow<BoardNode>();
  const [canvas] = useState(() => createCanvas(flow));
  return <CanvasContext value={canvas}>{children}</CanvasContext>;
}

export function useCanvasStore(): CanvasStore {
  return useContext(CanvasContext)!;
}

export function useCanvas<T>(select: (canvas: CanvasState) => T): T {
  return useStore(useCanvasStore(), select);
}
