import { useCalendar } from '@shared/calendar/dates';
import type { RequestAnswer, RequestInput, RequestName } from '@shared/requests';
import { isEncounterCard } from '@shared/store/cardTypes';
import { isBuilt } from './screens';
import type { WindowState } from './useWindow';

/**
 * What the window itself holds of the campaign, with the request that loads it: what every screen
 * needs, and the open sheet. Everything else is asked by the part that shows it, with `useAnswer`.
 */
interface ViewChannels {
  view: 'board:view';
  info: 'campaign:info';
  calendar: 'calendar:view';
  wordLinks: 'links:view';
  sheet: 'sheet:view';
}

export type ViewName = keyof ViewChannels;
export type Views = { [Name in ViewName]: RequestAnswer<ViewChannels[Name]> | null };

export const views: { [Name in ViewName]: ViewLoader<ViewChannels[Name]> } = {
  view: {
    channel: 'board:view',
    isShown: ({ needsBoard }) => needsBoard,
    input: ({ boardId }) => (boardId ? { boardId } : null),
    // Undo, or another window, can take away the board that is open, or send its storyline to History.
    instead: (view, { boardId, info }) => {
      const isThere = view && (!view.board.storylineId || view.board.storyline);
      return !isThere && info && boardId !== info.globalBoardId
        ? { boardId: info.globalBoardId }
        : null;
    },
  },
  info: { channel: 'campaign:info' },
  calendar: {
    channel: 'calendar:view',
    onFailure: 'keep',
    // biome-ignore lint/correctness/useHookAtTopLevel: no hook; it sets the dates of all clock texts
    received: (calendar) => calendar && useCalendar(calendar.def),
  },
  // All names of the campaign: texts link them a moment after they are shown.
  wordLinks: { channel: 'links:view', onFailure: 'keep', isShown: ({ isReady }) => isReady },
  sheet: {
    channel: 'sheet:view',
    isShown: ({ screen }) => screen === 'sheet',
    input: ({ sheetId }) => (sheetId ? { entityId: sheetId } : null),
    instead: (sheet) => {
      if (!sheet) return { screen: 'board', sheetId: null };
      const { entity } = sheet;
      // One in History isn't among the encounters.
      const isPlanned = isEncounterCard(entity) && entity.status !== 'defunct';
      if (!isPlanned || !isBuilt('encounters')) return null;
      return { screen: 'encounters', encounterId: entity.id, sheetId: null, mode: 'prep' };
    },
  },
};

interface ViewLoader<Name extends RequestName> {
  channel: Name;
  /** Whether it is asked for at all; left out, it always is. */
  isShown?: (state: WindowState) => boolean;
  /**
   * What to ask for, seen from the window's state with what this refresh has loaded so far. `null`:
   * there is nothing to ask about, and what the window holds stays.
   */
  input?: (state: WindowState) => RequestInput<Name> | null;
  /**
   * Where the window goes instead of showing this answer. The answer is `null` when there is none,
   * because what the screen was about is gone.
   */
  instead?: (answer: RequestAnswer<Name> | null, state: WindowState) => Partial<WindowState> | null;
  /**
   * Left out, one failure fails the whole refresh, and nothing is stored. `keep`: what the window
   * holds stays.
   */
  onFailure?: 'keep';
  /** Called right before the window shows the answer. */
  received?: (answer: RequestAnswer<Name> | null) => void;
}

/** Any view's loader, where it doesn't matter which. */
export interface AnyLoader
  extends Omit<ViewLoader<never>, 'channel' | 'input' | 'instead' | 'received'> {
  channel: 'campaign:info';
  input?: (state: WindowState) => unknown;
  instead?: (answer: unknown, state: WindowState) => Partial<WindowState> | null;
  received?: (answer: unknown) => void;
}
