import { act, query } from '@renderer/store/useWindow';
import { askForLog, askNewOrPrevious } from './askAboutLog';
import { startSession } from './startSession';
import { trackerPrep } from './trackerPrep';

/** The open log or the latest, with the list of all. Nothing after a failure, which is shown. */
export const loadSessionLogs = () => query('log:view', { sessionId: null });

/** Lets the DM find a log by its number, date or name; answers its id. */
export async function askWhichLog(verb: string): Promise<string | null> {
  const view = await loadSessionLogs();
  return view ? askForLog(view.sessions, verb) : null;
}

/**
 * Starts a session log or goes on with one, unless one is open, paused or not; answers whether one is
 * then. It plays that prep sheet, else the one the session tracker follows.
 */
export async function ensureSessionLog(prepNumber = trackerPrep()): Promise<boolean> {
  const view = await loadSessionLogs();
  if (!view || view.running) return view !== undefined;
  const { sessions } = view;
  const answer = sessions.length === 0 ? 'new' : await askNewOrPrevious(sessions);
  if (!answer) return false;
  const done =
    answer === 'new'
      ? startSession(prepNumber)
      : act('session:continue', { id: answer, prepNumber });
  return (await done) !== undefined;
}

export const pauseSessionLog = (paused: boolean) => act('session:pause', { paused });
