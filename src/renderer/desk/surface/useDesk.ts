import { keepIfEqual } from '@renderer/store/keepIfEqual';
import { query, say } from '@renderer/store/useWindow';
import { createContext, useContext } from 'react';
import { createStore, type StoreApi, useStore } from 'zustand';
import { commitDeskState, type DeskState } from '../arrangement/deskState';
import {
  type DeskWindow,
  isShown,
  kindShown,
  toggleWindowKind,
  withShown,
  withWindow,
} from '../arrangement/deskWindow';
import { fitDesk } from '../arrangement/fitDesk';
import { keepWithCampaign, shownOfCampaign } from '../arrangement/ofCampaign';
import { windowsOn } from '../arrangement/pages';
import { loadDeskState, saveDeskState } from '../arrangement/storedDesk';
import type { Rect, Size } from '../geometry/rect';
import { closeGaps } from '../geometry/tidy';
import type { DeskKindKey, DeskKinds } from '../kinds/deskKind';

/** Narrower than this, the pages have their row below the desk, not in the bar above it. */
export const LEAST_FOR_PAGE_TABS = 700;
const PAGE_ROW_PX = 24;

/** The desk while it is shown: how it is arranged, and what is just being done with its windows. */
export interface Desk {
  kinds: DeskKinds;
  state: DeskState;
  /** Unknown until the desk is drawn. */
  size: Size | null;
  /** How much of the screen's width is taken by what stands beside the desk. */
  besideW: number;
  /** The windows that were brought to the front, the last one on top. */
  order: readonly string[];
  /** The window that was pressed last: the wheel works in it. */
  activeId: string | null;
  /** The window that fills the desk, and how far the desk was scrolled then. */
  full: { id: string; top: number } | null;
  /** The window under the hand, and where it is now. Nothing else is drawn while it moves. */
  dragged: { id: string; rect: Rect; isResized: boolean } | null;
  /** Where it would come to lie. */
  ghost: Rect | null;
  /** A window that has just come up or was asked for; it scrolls itself into view. */
  arrivedId: string | null;
  /** The windows that went from the desk into windows of their own. */
  outIds: readonly string[];

  /** Every change of the arrangement. It is kept on this computer. */
  change(change: Partial<DeskState>): void;
  updateWindow(id: string, patch: Partial<DeskWindow>): void;
  measure(size: Size, besideW: number): void;
  bringToFront(id: string): void;
  /** Shows what somebody asked for in a window of that kind, and opens one if there is none. */
  openKind(kind: DeskKindKey, asked: Record<string, unknown>): void;
  /**
   * Opens a window of its own. Where that is more than this one, such as a whole screen, this one stays
   * on the desk, unless the game master has taken it off by hand.
   */
  popOut(id: string, isTakenOff?: boolean): Promise<void>;
  /** Closes the windows of their own; those that went from the desk are there again. */
  bringBack(): Promise<void>;
  /** Hides a window. One of several of its kind goes for good. */
  close(id: string): void;
}

export type DeskStore = StoreApi<Desk>;

/** `isKept`: it is the desk itself. A single window of it, shown elsewhere, leaves no trace on it. */
export function createDesk(kinds: DeskKinds, isKept = true): DeskStore {
  const stored = shownOfCampaign(loadDeskState(), kinds);
  const keep = (state: DeskState) => isKept && saveDeskState(keepWithCampaign(state, kinds));
  keep(stored); // what earlier versions kept for all campaigns goes to this one
  return createStore<Desk>()((set, get) => {
    const store = (state: DeskState) => {
      const { state: before, order } = get();
      const wasShown = new Set(before.wins.filter(isShown).map(({ id }) => id));
      const come = state.wins.filter((window) => isShown(window) && !wasShown.has(window.id));
      const ids = come.map(({ id }) => id);
      set(({ full, outIds }) => ({
        state,
        outIds: outIds.filter((id) => !ids.includes(id)),
        order: ids.length > 0 ? [...order.filter((id) => !ids.includes(id)), ...ids] : order,
        arrivedId: ids.length === 1 ? ids[0] : null,
        // What comes up wants to be seen.
        full:
          ids.length === 0 && state.wins.some((w) => w.id === full?.id && isShown(w)) ? full : null,
      }));
      keep(state);
    };

    return {
      kinds,
      state: stored,
      size: null,
      besideW: 0,
      order: [],
      activeId: null,
      full: null,
      dragged: null,
      ghost: null,
      arrivedId: null,
      outIds: [],

      change(change) {
        const { state, size, besideW } = get();
        store(settled(commitDeskState(state, change), size, besideW));
      },
      updateWindow(id, patch) {
        get().change({ wins: withWindow(get().state.wins, id, patch) });
      },
      measure(size, besideW) {
        const { state } = get();
        set({ size, besideW });
        const next = settled(state, size, besideW);
        if (next === state) return;
        store(next);
        set({ arrivedId: null }); // nobody has asked for what there is room for now
      },
      bringToFront(id) {
        const { order } = get();
        if (order.at(-1) !== id) set({ order: [...order.filter((other) => other !== id), id] });
      },
      openKind(key, asked) {
        const { state, change, bringToFront } = get();
        const kind = kinds[key];
        const wasHidden = !kindShown(state.wins, key) && state.wins.some((w) => w.kind === key);
        const wins = kindShown(state.wins, key)
          ? state.wins
          : toggleWindowKind(state.wins, key, kinds, windowsOn(state));
        const isMeant = (window: DeskWindow) => window.kind === key && isShown(window);
        // Of several, the first one in view.
        const first = windowsOn({ ...state, wins }).find(isMeant) ?? wins.find(isMeant)!;
        const { id } = first;
        const patch = kind.whenAsked?.(kind.readFields(first), asked) ?? asked;
        const visits = first.visits || (state.fit && wins !== state.wins) || undefined;
        change({ wins: withWindow(wins, id, { ...patch, visits }) });
        const { swipe, wins: now } = get().state;
        if (swipe) change({ page: now.find((window) => window.id === id)!.deskPage ?? 0 });
        bringToFront(id);
        set(({ full }) => ({ arrivedId: id, full: full?.id === id ? full : null }));
        if (wasHidden && !visits) say(`${kind.title} was hidden: it is back on the desk`);
      },
      async popOut(id, isTakenOff = false) {
        const window = get().state.wins.find((window) => window.id === id)!;
        const kind = kinds[window.kind];
        const screen = `desk-${window.kind}`;
        const opened = kind.popOut
          ? await kind.popOut(kind.readFields(window))
          : await query('window:popScreen', { screen });
        if (opened === undefined || (kind.popOut && !isTakenOff)) return;
        get().updateWindow(id, { hidden: true, visits: undefined });
        set(({ outIds }) => ({ outIds: [...outIds, id] }));
      },
      async bringBack() {
        const closed = await query('window:closeAll');
        const { outIds, state, change } = get();
        if (closed !== undefined) change({ wins: withShown(state.wins, outIds) });
      },
      close(id) {
        const { state, change, updateWindow } = get();
        const { kind } = state.wins.find((window) => window.id === id)!;
        const isOneOfMany = state.wins.filter((window) => window.kind === kind).length > 1;
        if (!isOneOfMany) updateWindow(id, { hidden: true, visits: undefined });
        else change({ wins: state.wins.filter((window) => window.id !== id) });
      },
    };
  });
}

/** The desk as its size wants it: fitted, while nobody has moved a window. */
function settled(state: DeskState, size: Size | null, besideW: number): DeskState {
  if (!size || size.w === 0) return state;
  if (state.fit) {
    const hasPageRow = state.swipe && size.w < LEAST_FOR_PAGE_TABS;
    const whole = { w: size.w, h: size.h + (hasPageRow ? PAGE_ROW_PX : 0) };
    const { wins, swipe } = fitDesk(state.wins, whole, besideW);
    const kept = keepIfEqual(state.wins, wins);
    if (kept === state.wins && swipe === state.swipe) return state;
    return { ...state, wins: kept, swipe, page: swipe ? state.page : 0 };
  }
  if (state.gapWas) {
    const { gapWas, ...rest } = state;
    const inView = windowsOn(state);
    const closed = closeGaps(inView, gapWas, size);
    const wins = state.wins.map((window) => closed[inView.indexOf(window)] ?? window);
    return { ...rest, wins };
  }
  return state;
}

export const DeskContext = createContext<DeskStore | null>(null);

export function useDeskStore(): DeskStore {
  return useContext(DeskContext)!;
}

export function useDesk<T>(select: (desk: Desk) => T): T {
  return useStore(useDeskStore(), select);
}
