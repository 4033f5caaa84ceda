import type { BoardState } from '@renderer/shell/useBoard';
import { type ComponentType, createElement } from 'react';
import { CardTool, NoteTool, PictureTool } from './adding/AddTools';
import { EmptyBoard } from './hints/EmptyBoard';
import { LayerBanner } from './hints/LayerBanner';
import { Legend } from './hints/Legend';
import { MapHint } from './hints/MapHint';
import { HistoryPanel } from './history/HistoryPanel';
import { InspectorPanel } from './inspector/InspectorPanel';
import { LinksPanel } from './links/LinksPanel';
import { StoryPanel } from './story/StoryPanel';

/**
 * What stands around the canvas and over it; each piece is built in a folder of its own. Every piece
 * reads the campaign with `useBoard`, the canvas with `useCanvas`, and the display preferences with
 * `useBoardPrefs`.
 */
export const boardParts: BoardParts = {
  panels: {
    inspector: InspectorPanel,
    connections: LinksPanel,
    storylines: StoryPanel,
    history: HistoryPanel,
  },
  addTools: [CardTool, NoteTool, PictureTool],
  overCanvas: [Legend, LayerBanner, MapHint, EmptyBoard],
};

interface BoardParts {
  /** The tabs of the side panel. */
  panels: Record<BoardState['panel'], ComponentType<PanelProps>>;
  /** Buttons under ADD in the tool column. */
  addTools: ComponentType[];
  /** Hints and banners over the canvas. */
  overCanvas: ComponentType[];
}

export interface PanelProps {
  /** The card that is selected; null also where the panel is to show everything on the board. */
  cardId: string | null;
}

// The lists never change, so a place in them is as good as a name.
export const mount = (Part: ComponentType, place: number) => createElement(Part, { key: place });
