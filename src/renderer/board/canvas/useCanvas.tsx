import { type MenuItem, motionMs } from '@renderer/kit';
import { useWindow, type WindowState } from '@renderer/store/useWindow';
import type { Position } from '@shared/basics/schemas';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { MapInfo } from '@shared/places/maps';
import {
  type ReactFlowInstance,
  ReactFlowProvider,
  type ReactFlowStoreApi,
  useReactFlow,
  useReactFlowStoreApi,
} from '@xyflow/react';
import { createContext, type ReactNode, useContext, useState } from 'react';
import { createStore, type StoreApi, useStore } from 'zustand';
import type { Box } from './boxes';
import { NestingTree } from './content/nesting';
import type { Linking } from './handling/linking';
import { lastMapViews } from './lastMapViews';
import type { BoardNode } from './nodes/boardNodes';
import { NearCards } from './paint/nearCards';
import { type BoardString, Hanging } from './paint/strings';

/**
 * What one canvas shows and what is done on it. Every board on the screen has its own, so two of them
 * can stand side by side. Parts of the board read it with `useCanvas`, and with `useCanvasStore` where
 * something happens later: a menu's row, a dropped file.
 */
export interface CanvasState {
  /** On the desk there is no panel beside it: what is open or looked for there greys nothing out here. */
  standsAlone: boolean;
  nodes: BoardNode[];
  strings: BoardString[];
  /** The nodes that stand back, and those that are what was looked for. */
  dimmed: ReadonlySet<string>;
  matches: ReadonlySet<string>;
  /** The node that lights up, because it was asked for. */
  lit: string | null;
  /** Which cards lie inside which. */
  tree: NestingTree;
  /** The nodes that are on the page already, and the cards among them that carry content. */
  arrived: ReadonlySet<string>;
  near: NearCards;
  /** While cards are dragged from afar only the painter shows them, and the page keeps these nodes. */
  leftBehind: BoardNode[] | null;
  /** A card that is dragged to the edge of the canvas moves the view along. */
  pansAtEdge: boolean;
  /** Where dropped things stay until the core has answered. */
  held: ReadonlyMap<string, Position>;
  /** How the strings hang. */
  hanging: Hanging;
  selectedStrings: ReadonlySet<string>;
  hoveredString: string | null;
  /** The link that is being drawn: the next card that is clicked gets its other end. */
  linking: Linking | null;
  maps: readonly MapInfo[];
  /** What is on the maps that lie on this board, by the map's id. */
  mapViews: ReadonlyMap<string, MapScreenView>;
  /** The map that is shown in place of the cards. */
  shownMapId: string | null;
  /** The Links panel was opened to see every link, not those of the selected card. */
  listsAllLinks: boolean;
  /** The side panel is open and takes some of the canvas's room. */
  hasPanel: boolean;
  /** The menu that is open, and where. */
  menu: { x: number; y: number; items: MenuItem[] } | null;

  /** Opens a menu at a point of the window. */
  openMenu(at: { clientX: number; clientY: number }, items: MenuItem[]): void;
  /** The board's point under a point of the window, such as that of a click. */
  boardPoint(at: { clientX: number; clientY: number }): Position;
  /** The part of the board that is in view. */
  shown(): Box;
  /** Brings a point of the board to the middle. */
  centreOn(point: Position, zoom?: number): void;
}

export type CanvasStore = StoreApi<CanvasState>;

const CENTRE_MS = 300;

function createCanvas(
  flow: ReactFlowInstance<BoardNode>,
  flowStore: ReactFlowStoreApi<BoardNode>,
  standsAlone: boolean,
): CanvasStore {
  let flight = { zoom: 1, endsAt: 0 };
  return createStore<CanvasState>()((set) => ({
    standsAlone,
    nodes: [],
    strings: [],
    dimmed: new Set(),
    matches: new Set(),
    lit: null,
    tree: new NestingTree([]),
    arrived: new Set(),
    near: new NearCards(),
    leftBehind: null,
    pansAtEdge: true,
    held: new Map(),
    hanging: new Hanging(),
    selectedStrings: new Set(),
    hoveredString: null,
    linking: null,
    maps: [],
    mapViews: lastMapViews.views,
    shownMapId: null,
    listsAllLinks: false,
    hasPanel: false,
    menu: null,
    openMenu: ({ clientX: x, clientY: y }, items) => set({ menu: { x, y, items } }),
    boardPoint: ({ clientX, clientY }) => flow.screenToFlowPosition({ x: clientX, y: clientY }),
    shown: () => {
      const { x, y, zoom } = flow.getViewport();
      const { width, height } = flowStore.viewportStore.getState();
      return { x: -x / zoom, y: -y / zoom, w: width / zoom, h: height / zoom };
    },
    centreOn: ({ x, y }, zoom) => {
      const now = performance.now();
      // A flight dips on its way: if the next one kept that zoom, the cards would get smaller and smaller.
      const kept = now < flight.endsAt ? flight.zoom : flow.getZoom();
      const duration = motionMs(CENTRE_MS);
      flight = { zoom: zoom ?? kept, endsAt: now + duration };
      void flow.setCenter(x, y, {
        zoom: flight.zoom,
        duration,
        interpolate: zoom === undefined ? 'linear' : 'smooth',
      });
    },
  }));
}

const CanvasContext = createContext<CanvasStore | null>(null);

interface CanvasProviderProps {
  standsAlone?: boolean;
  children: ReactNode;
}

export function CanvasProvider({ standsAlone = false, children }: CanvasProviderProps) {
  return (
    <ReactFlowProvider>
      <CanvasHome standsAlone={standsAlone}>{children}</CanvasHome>
    </ReactFlowProvider>
  );
}

function CanvasHome({ standsAlone, children }: Required<CanvasProviderProps>) {
  const flow = useReactFlow<BoardNode>();
  const flowStore = useReactFlowStoreApi<BoardNode>();
  const [canvas] = useState(() => createCanvas(flow, flowStore, standsAlone));
  return <CanvasContext value={canvas}>{children}</CanvasContext>;
}

export function useCanvasStore(): CanvasStore {
  return useContext(CanvasContext)!;
}

export function useCanvas<T>(select: (canvas: CanvasState) => T): T {
  return useStore(useCanvasStore(), select);
}

/** The panel that is open beside the board, if it has any. */
export function usePanelBeside(): WindowState['panel'] | null {
  const standsAlone = useCanvas((s) => s.standsAlone);
  return useWindow((s) => (standsAlone ? null : s.panel));
}
