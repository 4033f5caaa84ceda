import { bottomOf, type Rect } from '../geometry/rect';
import type { DeskKind, DeskKindKey, DeskKinds } from '../kinds/deskKind';

/** One window of the desk. Its place is in parts of the desk; see `Rect`. */
export interface DeskWindow extends Rect {
  id: string;
  kind: DeskKindKey;
  hidden?: boolean;
  /** The page it belongs to, from 0; without one the first. */
  deskPage?: number;
  /** It came up for what was looked up in it: how the desk is arranged is as it was. */
  visits?: boolean;
  /** Whatever else its kind remembers. */
  [field: string]: unknown;
}

const within = (least: number, value: number, most: number) =>
  Math.min(Math.max(value, least), most);

/** Keeps a window in reach: some of it always lies on the desk. */
export function clampWindow<W extends Rect>(window: W): W {
  const w = within(0.1, window.w, 1);
  const h = within(0.1, window.h, 20);
  return { ...window, x: within(0.05 - w, window.x, 0.95), y: within(0, window.y, 20), w, h };
}

export const isShown = ({ hidden }: DeskWindow): boolean => !hidden;

export const kindShown = (wins: DeskWindow[], kind: DeskKindKey): boolean =>
  wins.some((window) => window.kind === kind && isShown(window));

let made = 0;
const newWindowId = (kind: DeskKindKey): string =>
  `${kind}-${Date.now().toString(36)}-${(made++).toString(36)}`;

/** A new window below those that are in view, at the left edge. */
export function newDeskWindow(
  inView: DeskWindow[],
  key: DeskKindKey,
  { size }: DeskKind,
): DeskWindow {
  const [w, h] = size === 'large' ? [0.45, 0.6] : [0.3, 0.42];
  return { id: newWindowId(key), kind: key, x: 0, y: Math.max(0, ...inView.map(bottomOf)), w, h };
}

/** Hides all windows of a kind, or shows one: the first that is hidden, else a new one. */
export function toggleWindowKind(
  wins: DeskWindow[],
  key: DeskKindKey,
  kinds: DeskKinds,
  inView: DeskWindow[],
): DeskWindow[] {
  if (kindShown(wins, key)) {
    return wins.map((window) => (window.kind === key ? { ...window, hidden: true } : window));
  }
  const hidden = wins.find(({ kind }) => kind === key);
  if (hidden) {
    return [...wins.filter((window) => window !== hidden), { ...hidden, hidden: undefined }];
  }
  return [...wins, newDeskWindow(inView, key, kinds[key])];
}

/** The windows with one of them changed; the others stay the same objects. */
export const withWindow = (
  wins: DeskWindow[],
  id: string,
  patch: Partial<DeskWindow>,
): DeskWindow[] =>
  wins.map((window) => (window.id === id ? clampWindow({ ...window, ...patch }) : window));

/** Shows the named windows; all that are hidden where none is named. */
export const withShown = (wins: DeskWindow[], ids?: readonly string[]): DeskWindow[] =>
  wins.map((window) =>
    window.hidden && (ids?.includes(window.id) ?? true) ? { ...window, hidden: undefined } : window,
  );
