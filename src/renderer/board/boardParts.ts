import type { MenuItem } from '@renderer/kit';
import type { BoardState } from '@renderer/shell/useBoard';
import { type ComponentType, createElement } from 'react';
import { CardTool, NoteTool, PictureTool } from './adding/AddTools';
import type { MenuTarget } from './canvas/menuTarget';
import type { CanvasStore } from './canvas/useCanvas';
import { BoardFinder } from './finders/BoardFinder';
import { EmptyBoard } from './hints/EmptyBoard';
import { LayerBanner } from './hints/LayerBanner';
import { Legend } from './hints/Legend';
import { MapHint } from './hints/MapHint';
import { HistoryPanel } from './history/HistoryPanel';
import { InspectorPanel } from './inspector/InspectorPanel';
import { LinksPanel } from './links/LinksPanel';
import { boardMenu } from './menus/boardMenu';
import { storylineMenu } from './menus/storylineMenu';
import { DisplayButton } from './preferences/DisplayButton';
import { StoryPanel } from './story/StoryPanel';

/**
 * What stands around the canvas and over it. Each piece is built in a folder of its own and listed
 * here; what isn't built yet isn't shown. Every piece reads the campaign with `useBoard`, the canvas
 * with `useCanvas`, and the display preferences with `useBoardPrefs`.
 */
export const boardParts: BoardParts = {
  panels: {
    inspector: InspectorPanel,
    connections: LinksPanel,
    storylines: StoryPanel,
    history: HistoryPanel,
  },
  finder: BoardFinder,
  addTools: [CardTool, NoteTool, PictureTool],
  viewBarEnd: [DisplayButton],
  overCanvas: [Legend, LayerBanner, MapHint, EmptyBoard],
  menu: boardMenu,
  storylineMenu,
};

interface BoardParts {
  /** The tabs of the side panel. */
  panels: { [Tab in BoardState['panel']]?: ComponentType<PanelProps> };
  /** Stands above the side panel's tabs' content. */
  finder?: ComponentType;
  /** Buttons under ADD in the tool column. */
  addTools: ComponentType[];
  /** Buttons at the right end of the view bar. */
  viewBarEnd: ComponentType[];
  /** Hints and banners over the canvas, and dialogs that belong to this board. */
  overCanvas: ComponentType[];
  /** The menu of what was right-clicked. Called when it opens. */
  menu?: (target: MenuTarget, canvas: CanvasStore) => MenuItem[];
  /** The menu of a storyline's button in the view bar. */
  storylineMenu?: (boardId: string) => MenuItem[];
}

export interface PanelProps {
  /** The card that is selected; null also where the panel is to show everything on the board. */
  cardId: string | null;
}

// The lists never change, so a place in them is as good as a name.
export const mount = (Part: ComponentType, place: number) => createElement(Part, { key: place });
