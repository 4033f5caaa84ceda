import { campaignStore } from '@renderer/store/stores';
import { useAnswer } from '@renderer/store/useAnswer';
import type { SessionLogView } from '@shared/sessions/sessionLog';

interface LogViewChoice {
  /** The log it shows; `null` for the one that runs, else the latest. */
  sessionId: string | null;
  /** Whether lines that were put away show. */
  gone: boolean;
}

/** What each Session Notes window shows, by its id, as long as the page lives. */
const logViewChoice = campaignStore<Record<string, LogViewChoice>>(() => ({}));

const START: LogViewChoice = { sessionId: null, gone: true };

export const useLogViewChoice = (windowId: string): LogViewChoice =>
  logViewChoice((choices) => choices[windowId] ?? START);

export function chooseLogView(windowId: string, patch: Partial<LogViewChoice>): void {
  const choice = logViewChoice.getState()[windowId] ?? START;
  logViewChoice.setState({ [windowId]: { ...choice, ...patch } });
}

/** A session log with its lines: that one, else the one that runs or the latest. */
export const useSessionLog = (sessionId: string | null): SessionLogView | undefined =>
  useAnswer('log:view', { sessionId });
