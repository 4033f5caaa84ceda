import type { MenuItem } from '@renderer/kit';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { RegionView } from '@shared/places/places';
import type { Point } from '@shared/places/polygon';
import {
  type ComponentType,
  createContext,
  type KeyboardEvent,
  type RefObject,
  useContext,
  useEffect,
} from 'react';
import type { StoreApi } from 'zustand';

/** What the map sheet is used for. In every mode but "view" the other tools are off. */
export type MapMode = 'view' | 'draw' | 'edit' | 'scale' | 'path' | 'token';

/** What the panel beside the map shows. */
export type SidePage = 'place' | 'travels';

/** What every part of the sheet knows and can do. */
export interface MapSheetState {
  view: MapScreenView;
  mode: MapMode;
  setMode: (mode: MapMode) => void;
  /** The region that is chosen. */
  pickedId: string | null;
  pick: (regionId: string | null) => void;
  /** Turns to another map. */
  showMap: (mapId: string) => void;
  page: SidePage;
  turnTo: (page: SidePage) => void;
  /** The region under a point; of several, the smallest. */
  regionAt: (point: Point) => RegionView | undefined;
  /** Where the pointer is on the picture; null beside it. */
  pointer: StoreApi<{ at: Point | null }>;
  keys: RefObject<MapKeys | null>;
  clicks: RefObject<MapClicks | null>;
}

/** A point of the picture, and the region under it. A name stands for its own region. */
export interface MapSpot {
  point: Point;
  region: RegionView | undefined;
}

/** Answers whether the key was meant for it. */
type MapKeys = (event: KeyboardEvent) => boolean;
type MapClicks = (point: Point) => void;

export const TOOL_GROUPS = ['DRAW', 'PARTY', 'SHOW'] as const;
type ToolGroup = (typeof TOOL_GROUPS)[number];

/**
 * One subject of the map sheet: all that the sheet shows and offers for it. A part is a file
 * `<subject>.part.tsx` in the folder `parts`, and is found there by itself.
 */
export interface MapPart {
  /** Its place among the others, in the tools, the menus and over the picture; later lies on top. */
  order: number;
  /** Drawn over the picture, in its pixels. */
  Layer?: ComponentType;
  /** Labels that move with the picture and keep their size. */
  Labels?: ComponentType;
  /** Lies in the map's frame. */
  InFrame?: ComponentType;
  /** Buttons of the tool column: `Tool`. A group without any shows no heading. */
  tools?: Partial<Record<ToolGroup, ComponentType>>;
  /** Stands in the frame while its mode is on, and has the map's keys with `useMapKeys`. */
  modes?: Partial<Record<MapMode, ComponentType>>;
  /** What a right-click offers there; `on` is what lies under the pointer. */
  menu?: (sheet: MapSheetState, spot: MapSpot, on: Element) => MenuItem[];
  /** What it offers instead while such a mode is on. */
  modeMenus?: Partial<Record<MapMode, (point: Point, on: Element) => MenuItem[]>>;
  /** Takes the whole panel beside the map while it is turned to. */
  pages?: Partial<Record<SidePage, ComponentType>>;
  /** A row at the foot of the panel beside the map. */
  Side?: ComponentType;
  /** A line of the short help that the panel shows while nothing is chosen. */
  help?: string | ((view: MapScreenView) => string | false);
}

export const mapPart = (part: MapPart): MapPart => part;

export const MapSheetContext = createContext<MapSheetState | null>(null);

export const useMapSheet = (): MapSheetState => useContext(MapSheetContext)!;

/** While this is shown, it hears of the keys that are pressed on the map before the map does. */
export const useMapKeys = (onKey: MapKeys): void => useOwn(useMapSheet().keys, onKey);

/** While this is shown, clicks on the map are its own. Else they choose a region. */
export const useMapClicks = (onClick: MapClicks): void => useOwn(useMapSheet().clicks, onClick);

function useOwn<Listener>(ref: RefObject<Listener | null>, listener: Listener): void {
  useEffect(() => {
    ref.current = listener;
    return () => {
      ref.current = null;
    };
  });
}
