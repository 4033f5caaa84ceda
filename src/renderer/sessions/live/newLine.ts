import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { campaignMemory } from '@renderer/store/campaignMemory';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { act, useWindow } from '@renderer/store/useWindow';

/** The field for what just happened. */
export const NEW_LINE_ID = 'live-line';

interface NewLine {
  text: string;
  /** How long what happened took. */
  minutes: number;
}

const EMPTY: NewLine = { text: '', minutes: 0 };

/** Kept while the game master looks something up, also when the session or the program ends meanwhile. */
const line = campaignMemory('cv.liveLine', EMPTY);

/** The line that is being written for the session log. */
export const useNewLine = line.useValue;

export const changeLine = (patch: Partial<NewLine>): void => line.set({ ...line.get(), ...patch });

export const typedLine = (): string => line.get().text.trim();

/** Goes to the live table: while a session runs, whoever types on writes what just happened. */
export const goToLiveTable = (): Promise<void> =>
  typeIntoNew(async () => {
    await useWindow.getState().goTo('live');
    const { screen, info } = useWindow.getState();
    return screen === 'live' && info?.recording && !phoneLayout ? NEW_LINE_ID : undefined;
  }, 'behind');

/** Logs what is written, and answers whether nothing is left to log. */
export async function logNewLine(): Promise<boolean> {
  const { text, minutes } = line.get();
  if (!text.trim()) return true;
  // Emptied at once: what is typed on from here is the next line.
  line.set(EMPTY);
  const entry = { kind: 'note', text: text.trim(), minutesTaken: minutes } as const;
  if ((await act('log:add', entry)) !== undefined) return true;
  const since = line.get().text;
  changeLine({ text: since ? `${text}\n${since}` : text, minutes });
  return false;
}
