import type { SpriteIcon } from '@renderer/kit/icons/spriteIcon';
import type { ComponentType } from 'react';
import type { ViewName } from './views';

export type ScreenKey =
  | 'desk'
  | 'prep'
  | 'encounters'
  | 'board'
  | 'timeline'
  | 'calendar'
  | 'map'
  | 'library'
  | 'import'
  | 'generators'
  | 'sheet'
  | 'live'
  | 'review'
  | 'players'
  | 'combat'
  | 'guide';

/** What the game master is at. */
export type Mode = 'prep' | 'live' | 'players';

/**
 * What a window has to know of a screen before it is opened. Each screen declares it in a file
 * `<key>.screen.ts` beside its component, and `src/renderer/screens.ts` lists them:
 *
 *   export const timelineScreen: Screen = {
 *     title: 'Timeline',
 *     backLabel: 'the timeline',
 *     rail: { icon: 'rail-timeline' },
 *     mode: 'prep',
 *     views: ['timeline'],
 *     load: () => import('./TimelineScreen').then((file) => file.TimelineScreen),
 *   };
 */
export interface Screen {
  title: string;
  /** Ends "Back to …". */
  backLabel: string;
  /** Its button on the rail; a screen without one is reached from other screens. */
  rail?: { icon: SpriteIcon; label?: string };
  /** The button that is lit instead, for a screen without its own. */
  litOnRail?: ScreenKey;
  /** The mode after going there; left out where going there changes nothing. */
  mode?: Mode;
  /** What it shows of the campaign, besides what every screen has. A refresh loads exactly these. */
  views: ViewName[];
  /** Its component, loaded when first shown. Without one the screen isn't built: nothing offers it. */
  load?: () => Promise<ComponentType>;
}
