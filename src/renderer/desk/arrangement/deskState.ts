import { readPref, writePref } from '@renderer/store/preferences/storage';
import { isRecord } from '@shared/shell/isRecord';
import { z } from 'zod';
import { DESK_KIND_KEYS } from '../kinds/deskKind';
import { DEFAULT_WINDOWS, isDefaultGeometry } from './defaultDesk';
import { clampWindow, type DeskWindow, isShown } from './deskWindow';

const STORED_AS = 'cv-desk-v1';
export const DEFAULT_LAYOUT_NAME = 'My table';

/** A desk has no more pages than a row of tabs can hold. */
export const MOST_PAGES = 50;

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

const Page = z.int().min(0).max(MOST_PAGES);
const StoredWindow = z.looseObject({
  id: z.string(),
  kind: z.enum(DESK_KIND_KEYS),
  x: z.number(),
  y: z.number(),
  w: z.number(),
  h: z.number(),
  hidden: z.boolean().optional().catch(undefined),
  deskPage: Page.optional().catch(undefined),
});

const choice = <Key extends string>(labels: Record<Key, string>) =>
  z.enum(Object.keys(labels) as [Key, ...Key[]]);

/** Every part that makes no sense is as on a new desk. */
const StoredDesk = z.object({
  layout: z.string().catch(DEFAULT_LAYOUT_NAME),
  fit: z.boolean().catch(false),
  move: z.boolean().catch(true),
  snap: z.boolean().catch(true),
  grid: z.boolean().catch(false),
  swipe: z.boolean().catch(false),
  page: Page.catch(0),
  pages: Page.min(1).catch(1),
  // Earlier versions had other tools, so what was chosen there says nothing.
  ribbon: z
    .object({
      tab: z.enum(['windows', 'look']).catch('windows'),
      autoHide: z.boolean().catch(false),
      locked: z.boolean().catch(false),
      v: z.literal(2),
    })
    .transform(({ v: _, ...ribbon }) => ribbon)
    .catch(deskDefaults().ribbon),
  look: z
    .object({
      background: choice(BACKGROUNDS).catch('wood'),
      corners: choice(CORNERS).catch('rounded'),
    })
    .catch(deskDefaults().look),
});

/** The desk as it was left on this computer; whatever of it can't be read is as on a new desk. */
export function loadDeskState(): DeskState {
  const stored = parsed(readPref(STORED_AS));
  if (!isRecord(stored)) return deskDefaults();
  const desk = StoredDesk.parse(stored);
  const wins = windowsIn(stored.wins);
  const isUntouched = desk.fit || wins.length === 0 || isDefaultGeometry(wins);
  const { gap } = isRecord(stored.look) ? stored.look : {};
  return {
    ...desk,
    wins: isUntouched ? [...DEFAULT_WINDOWS] : wins,
    fit: isUntouched,
    layouts: layoutsIn(stored.layouts),
    gapWas: typeof gap === 'number' && gap !== 0 && !isUntouched ? gap : undefined,
  };
}

export function saveDeskState({ layouts, ribbon, ...desk }: DeskState): void {
  const stored = { ...desk, layouts: Object.fromEntries(layouts), ribbon: { ...ribbon, v: 2 } };
  writePref(STORED_AS, JSON.stringify(stored));
}

function parsed(text: string | null): unknown {
  try {
    return JSON.parse(text ?? 'null');
  } catch {
    return null;
  }
}

function windowsIn(stored: unknown): DeskWindow[] {
  if (!Array.isArray(stored)) return [];
  const wins = new Map<string, DeskWindow>();
  for (const entry of stored) {
    const { data } = StoredWindow.safeParse(entry);
    if (data && !wins.has(data.id)) wins.set(data.id, clampWindow(data));
  }
  return [...wins.values()];
}

function layoutsIn(stored: unknown): Map<string, DeskWindow[]> {
  const layouts = Object.entries(isRecord(stored) ? stored : {}).map(
    ([name, wins]) => [name, windowsIn(wins)] as const,
  );
  return new Map(
    layouts.filter(
      ([name, wins]) =>
        wins.length > 0 && !(name === DEFAULT_LAYOUT_NAME && isDefaultGeometry(wins)),
    ),
  );
}

/** The desk after a change. Whoever arranges it by hand ends the fitting to its size. */
export function commitDeskState(now: DeskState, change: Partial<DeskState>): DeskState {
  const next = { ...now, ...change };
  const isArranged = 'wins' in change || 'swipe' in change || 'pages' in change;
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

const pageOf = ({ deskPage = 0 }: DeskWindow): number => deskPage;

export function pageCount({ swipe, pages, wins }: DeskState): number {
  return swipe ? Math.max(pages, ...wins.filter(isShown).map((window) => pageOf(window) + 1)) : 1;
}

export const pageInView = (desk: DeskState): number =>
  desk.swipe ? Math.min(desk.page, pageCount(desk) - 1) : 0;

/** The windows that lie on a page: all of them, while the desk is one. */
export function windowsOn(desk: DeskState, page = pageInView(desk)): DeskWindow[] {
  return desk.wins.filter((window) => isShown(window) && (!desk.swipe || pageOf(window) === page));
}

/** A new, empty page at the end, in view. */
export function withNewPage(desk: DeskState): Partial<DeskState> {
  const count = pageCount(desk);
  return { swipe: true, pages: count + 1, page: count };
}

/** Takes an empty page away. What is in view stays in view. */
export function withoutPage(desk: DeskState, page: number): Partial<DeskState> {
  const inView = pageInView(desk);
  const last = Math.max(pageCount(desk) - 2, 0);
  return {
    pages: last + 1,
    page: Math.min(inView > page ? inView - 1 : inView, last),
    wins: desk.wins.map((window) =>
      pageOf(window) > page ? { ...window, deskPage: pageOf(window) - 1 } : window,
    ),
  };
}

export function withWindowOnPage(desk: DeskState, id: string, page: number): Partial<DeskState> {
  return {
    swipe: true,
    pages: Math.max(pageCount(desk), page + 1),
    wins: withWindow(desk.wins, id, { deskPage: page }),
  };
}

/** The windows with one of them changed; the others stay the same objects. */
export const withWindow = (
  wins: DeskWindow[],
  id: string,
  patch: Partial<DeskWindow>,
): DeskWindow[] =>
  wins.map((window) => (window.id === id ? clampWindow({ ...window, ...patch }) : window));

/** Shows the named windows; all that are hidden where none is named. */
export const withShown = (wins: DeskWindow[], id?: string): DeskWindow[] =>
  wins.map((window) =>
    window.hidden && (id === undefined || window.id === id)
      ? { ...window, hidden: undefined }
      : window,
  );

/** What the layout of that name arranges; nothing where there is none. */
export function withLayout(desk: DeskState, name: string): Partial<DeskState> | undefined {
  const wins = desk.layouts.get(name);
  if (wins) return { layout: name, wins: structuredClone(wins), fit: false };
  if (name === DEFAULT_LAYOUT_NAME) return { layout: name, wins: [...DEFAULT_WINDOWS], fit: true };
}
