import { askConfirm } from '@renderer/kit';
import { useBoard } from '@renderer/store/useBoard';
import { sessionLabel } from '@shared/calendar/playDate';
import type { SessionLogView } from '@shared/sessions/sessionLog';
import { create } from 'zustand';

export type SessionSummary = SessionLogView['sessions'][number];

const { act, query } = useBoard.getState();

/** The open log or the latest, with the list of all. Nothing after a failure, which is shown. */
export const loadSessionLogs = () => query('log:view', { sessionId: null });

/** "Session 3 · Mar 5, 2026" */
export const sessionTabLabel = (log: Pick<SessionSummary, 'number' | 'startedAt'>): string =>
  sessionLabel(log.number, '', log.startedAt);

/** "new", or the id of the log to go on with. */
type Answer = string | null;

interface LogBox {
  /** "start" offers a new log; "logs" only those that are there. */
  kind: 'start' | 'logs';
  sessions: SessionSummary[];
}

export const useLogBox = create<{ box: LogBox | null; done: ((answer: Answer) => void) | null }>(
  () => ({ box: null, done: null }),
);

/** Asks which log to record in. A question that is open already is answered with nothing. */
function openLogBox(box: LogBox): Promise<Answer> {
  answerLogBox(null);
  return new Promise((done) => useLogBox.setState({ box, done }));
}

export function answerLogBox(answer: Answer): void {
  const { done } = useLogBox.getState();
  useLogBox.setState({ box: null, done: null });
  done?.(answer);
}

/** Starts a session log or goes on with one, unless one is open; answers whether one is then. */
export async function ensureSessionLog(): Promise<boolean> {
  const view = await loadSessionLogs();
  if (!view || view.running) return view !== undefined;
  const { sessions } = view;
  const answer = sessions.length === 0 ? 'new' : await openLogBox({ kind: 'start', sessions });
  if (!answer) return false;
  const done =
    answer === 'new' ? act('session:start', {}) : act('session:continue', { id: answer });
  return (await done) !== undefined;
}

export async function endSessionLog(id: string): Promise<void> {
  const isSure = await askConfirm('End session', 'End current session log?', 'End session log');
  if (isSure) await act('session:end', { id });
}
