import { sessionLabel } from '@shared/calendar/playDate';
import type { SessionLogView } from '@shared/sessions/sessionLog';

export type SessionSummary = SessionLogView['sessions'][number];

/** How many logs a menu offers before "More…". */
export const MENU_LOGS = 5;

/** "Session 3 · Mar 5, 2026" */
export const sessionTabLabel = (log: Pick<SessionSummary, 'number' | 'startedAt'>): string =>
  sessionLabel(log.number, '', log.startedAt);
