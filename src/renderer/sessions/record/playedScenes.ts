import { act, say, useWindow } from '@renderer/store/useWindow';
import { askAddToLog, askResumeLog, askStartLog } from './askAboutLog';
import { askMoveClock } from './askMoveClock';
import { warningOfNoLog } from './quietAsks';
import { ensureSessionLog, pauseSessionLog } from './sessionLogs';
import { sessionTabLabel } from './sessionSummary';

/** A scene of a prep sheet, as the screens that tick it know it. */
export interface PreparedScene {
  /** The id of its line on the sheet. */
  id: string;
  name: string;
  prepNumber: number;
  /** How long it was planned to take. */
  minutes?: number | null;
}

/** What a scene is thought to take whose planned times don't say. */
const USUAL_MIN = 60;

/** Ticks a scene as played or not, then offers to move the clock on by what it took. */
export async function markScenePlayed(scene: PreparedScene, isPlayed: boolean): Promise<void> {
  if (!(await tickPlayed(scene, isPlayed))) return;
  const { name, minutes: planned } = scene;
  const minutes = await askMoveClock(name, planned && planned > 0 ? planned : USUAL_MIN);
  if (minutes) await act('clock:shift', { minutes });
}

/**
 * Ticks a scene and has it logged; where it isn't clear in which log, or none records, the DM is
 * asked. Answers whether the scene is played now.
 */
export async function tickPlayed(scene: PreparedScene, isPlayed: boolean): Promise<boolean> {
  const { id, name, prepNumber } = scene;
  if (!isPlayed) {
    await act('prepItem:done', { id, done: false });
    return false;
  }
  const choice = await whatToDo(scene);
  if (choice === null) return false;
  if (choice === 'archive') {
    const done = await act('prepItem:done', { id, done: true, log: false, archive: true });
    if (done !== undefined) say(`Marked ${name} played and archived it`);
    return done !== undefined;
  }
  if (choice === 'start' && !(await ensureSessionLog(prepNumber))) return false;
  if (choice === 'resume' && (await pauseSessionLog(false)) === undefined) return false;
  return (await act('prepItem:done', { id, done: true, log: true })) !== undefined;
}

async function whatToDo({ name, prepNumber }: PreparedScene): Promise<string | null> {
  const log = useWindow.getState().info?.recording;
  if (!log) return whileNotRecording();
  const label = sessionTabLabel(log);
  if (log.paused) return askResumeLog(label, name);
  const isItsSheet = log.prepNumber === null || log.prepNumber === prepNumber;
  return isItsSheet ? 'add' : askAddToLog(label, name);
}

async function whileNotRecording(): Promise<string | null> {
  if (warningOfNoLog.isQuiet()) return 'archive';
  const answer = await askStartLog();
  if (answer === 'archive') warningOfNoLog.quiet();
  return answer;
}
