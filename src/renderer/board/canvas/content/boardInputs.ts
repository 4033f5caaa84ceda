import type { ColourOf } from '@renderer/kit';
import type { BoardState } from '@renderer/shell/useBoard';
import type { BoardView } from '@shared/board/boards';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { MapInfo } from '@shared/places/maps';
import type { Position } from '@shared/shell/schemas';
import type { BoardPrefs } from '../../preferences/useBoardPrefs';
import type { NestingTree } from './nesting';

/** Everything that decides what the canvas shows. */
export interface BoardInputs {
  view: BoardView;
  prefs: BoardPrefs;
  colourOf: ColourOf;
  /** What is looked for, trimmed and in lower case; empty when nothing is. */
  search: string;
  /** While the Links panel is open, the links come forward. */
  links: { isOpen: boolean; focus: string | null };
  /** The storyline or act whose cards the Story panel lights. */
  storyFocus: BoardState['storyFocus'];
  tree: NestingTree;
  maps: readonly MapInfo[];
  mapViews: ReadonlyMap<string, MapScreenView>;
  /** Where things were dropped that the core has not answered about yet, by their item. */
  held: ReadonlyMap<string, Position>;
}
