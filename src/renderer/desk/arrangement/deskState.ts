import { DEFAULT_WINDOWS } from './defaultDesk';
import { type DeskWindow, isShown } from './deskWindow';
import { pageInView } from './pages';

export const DEFAULT_LAYOUT_NAME = 'My table';

export const BACKGROUNDS = { wood: 'Dark wood', dark: 'Plain dark', parchment: 'Parchment' };
export const CORNERS = { rounded: 'Rounded', square: 'Square' };

/** How the desk is arranged on this computer. */
export interface DeskState {
  wins: DeskWindow[];
  /** By their names, in the order in which they were first saved. */
  layouts: ReadonlyMap<string, DeskWindow[]>;
  /** The name of the layout that is in use. */
  layout: string;
  /** The windows follow the size of the desk, until the game master moves one. */
  fit: boolean;
  /** Windows can be moved and resized. */
  move: boolean;
  snap: boolean;
  grid: boolean;
  /** The desk is divided into pages. */
  swipe: boolean;
  /** The page in view, from 0, and how many the game master has made. */
  page: number;
  pages: number;
  ribbon: { tab: 'windows' | 'look'; autoHide: boolean; locked: boolean };
  look: { background: keyof typeof BACKGROUNDS; corners: keyof typeof CORNERS };
  /** The gap that an earlier version left between windows; closed once the desk's size is known. */
  gapWas?: number;
}

export const deskDefaults = (): DeskState => ({
  wins: [...DEFAULT_WINDOWS],
  layouts: new Map(),
  layout: DEFAULT_LAYOUT_NAME,
  fit: true,
  move: true,
  snap: true,
  grid: false,
  swipe: false,
  page: 0,
  pages: 1,
  ribbon: { tab: 'windows', autoHide: false, locked: false },
  look: { background: 'wood', corners: 'rounded' },
});

/** The desk after a change. Whoever arranges it by hand ends the fitting to its size. */
export function commitDeskState(now: DeskState, change: Partial<DeskState>): DeskState {
  const next = { ...now, ...change };
  const isArranged =
    (change.wins && !isInPlace(now.wins, change.wins)) || 'swipe' in change || 'pages' in change;
  if (isArranged && change.fit === undefined) next.fit = false;
  // A window that comes up does so on the page in view. In a layout, each has its page already.
  if (next.swipe && change.wins && change.layout === undefined) {
    const before = new Set(now.wins.filter(isShown).map(({ id }) => id));
    const page = pageInView(next);
    next.wins = change.wins.map((window) =>
      window.hidden || before.has(window.id) ? window : { ...window, deskPage: page },
    );
  }
  return next;
}

/** Whether the same windows lie where they lay: only what they show has changed, or a visitor came or went. */
function isInPlace(before: readonly DeskWindow[], after: readonly DeskWindow[]): boolean {
  const visitors = new Set(
    [...before, ...after].filter(({ visits }) => visits).map(({ id }) => id),
  );
  const own = (wins: readonly DeskWindow[]) => wins.filter(({ id }) => !visitors.has(id));
  const isSame = (parts: readonly string[], one: DeskWindow, other: DeskWindow | undefined) =>
    parts.every((part) => one[part] === other?.[part]);
  const ownNow = own(after);
  return (
    own(before).length === ownNow.length &&
    own(before).every((window, at) => isSame(['id', 'hidden', 'deskPage'], window, ownNow[at])) &&
    before.every((window) => {
      const now = after.find(({ id }) => id === window.id);
      return !now || isSame(['x', 'y', 'w', 'h'], window, now);
    })
  );
}

/** What the layout of that name arranges; nothing where there is none. */
export function withLayout(desk: DeskState, name: string): Partial<DeskState> | undefined {
  const wins = desk.layouts.get(name);
  if (wins) {
    const hasPages = wins.some((window) => isShown(window) && window.deskPage);
    const swipe = hasPages || desk.swipe;
    return { layout: name, wins: structuredClone(wins), swipe, fit: false };
  }
  if (name === DEFAULT_LAYOUT_NAME) return { layout: name, wins: [...DEFAULT_WINDOWS], fit: true };
}
